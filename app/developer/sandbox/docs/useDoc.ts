/*
 * Hands the text to the docs context in an effect, and clears it before other text is loaded and
 * when the component goes away.
 */
import { use, useEffect } from "react";
import { useSamplePlace } from "../core/Sample";
import { DocsPluginContext } from "./DocsPluginContext";

/** Shows a document in Markdown beside the component. */
export const useDoc = (text: string): void => {
  const { isCopy } = useSamplePlace();
  const { loadDocument, clearDocument } = use(DocsPluginContext);
  useEffect(() => {
    if (isCopy) return undefined;
    loadDocument(text);
    return clearDocument;
  }, [isCopy, text, loadDocument, clearDocument]);
};
