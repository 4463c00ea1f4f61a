import { call, put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { logLabels } from "../../core/logging";
import { isRecord } from "../../core/records/json";
import { dbManager } from "../../database";
import { type LabelFonts, setExtendedFonts } from "../state/labels";
import { wrappedNameTemplate } from "../utilityLabels/documents";

const readFonts = async (): Promise<LabelFonts> => {
  const constants = dbManager.connections.read.getRepository("SharedConstant");
  const [row] = await constants.find({ where: { name: "FONTS" }, select: ["value"] });
  const fonts: unknown = JSON.parse(row?.value || "{}");
  return isRecord(fonts) ? fonts : {};
};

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
  const { err, res: fonts = {} } = yield* effectResult(() => call(readFonts));
  if (err) logLabels.error("LABEL_FONTS_NOT_READ", err);
  yield* put(setExtendedFonts(fonts));
  yield* effectResult(() => call(drawFirstLabel));
}
