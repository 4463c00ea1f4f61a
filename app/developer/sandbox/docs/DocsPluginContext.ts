/*
 * Carries the present document and the functions that load and clear it; without a provider, both
 * do nothing.
 */
import { createContext } from "react";

interface DocsState {
  readonly document: string | null;
  readonly loadDocument: (text: string) => void;
  readonly clearDocument: () => void;
}

export const DocsPluginContext = createContext<DocsState>({
  document: null,
  loadDocument: () => {},
  clearDocument: () => {},
});
