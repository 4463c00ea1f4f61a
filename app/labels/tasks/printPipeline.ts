import { call, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { wrappedNameTemplate } from "../utilityLabels/documents";

/**
 * The first label that is drawn takes ten times as long as the others. Nobody has to wait for this one, nor for the code that
 * draws it, which is large.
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

/** Whoever opens a screen of labels is about to print one. */
export function* preparePrintPipeline(): SagaGenerator<void> {
  yield* effectResult(() => call(drawFirstLabel));
}
