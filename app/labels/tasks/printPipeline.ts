import { call, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { wrappedNameTemplate } from "../utilityLabels/documents";

/**
 * Draws a label that nobody sees, since the first one takes ten times as long as the others. Its code, which is large,
 * also loads before anybody waits for it.
 */
const drawFirstLabel = async () => {
  const { loadNewFonts } = await import("../../rendering/pipeline/labelFonts");
  const { labelToImage } = await import("../../rendering/labelToImage");
  await loadNewFonts();
  await labelToImage({
    label: { name: "12/31/26 Best before", template: { width: 2, height: 1, data: wrappedNameTemplate } },
    dpi: DEFAULT_PRINT_DPI,
  });
};

/** Prepares for the first print as soon as a screen of labels opens. */
export function* preparePrintPipeline(): SagaGenerator<void> {
  yield* effectResult(() => call(drawFirstLabel));
}
