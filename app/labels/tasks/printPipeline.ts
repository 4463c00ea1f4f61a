import { call, type SagaGenerator } from "typed-redux-saga";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { effectResult } from "../../peripherals/deviceManager/effects";
import { wrappedNameTemplate } from "../utilityLabels/documents";

const drawFirstLabel = async () => {
  const { labelToImage } = await import("../../rendering/labelToImage");
  await labelToImage({
    label: { name: "12/31/26 Best before", template: { width: 2, height: 1, data: wrappedNameTemplate } },
    dpi: DEFAULT_PRINT_DPI,
  });
};

/**
 * Whoever opens a screen of labels is about to print one. The first that is drawn takes ten times as long as the others: nobody
 * has to wait for this one, nor for the code that draws it, which is large.
 */
export function* preparePrintPipeline(): SagaGenerator<void> {
  yield* effectResult(() => call(drawFirstLabel));
}
