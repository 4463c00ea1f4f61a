import { call, put, type SagaGenerator } from "typed-redux-saga";
import { logLabels } from "../../core/logging";
import { isRecord } from "../../core/records/json";
import { dbManager } from "../../database";
import { effectResult } from "../../peripherals/deviceManager/effects";
import { type LabelFonts, setExtendedFonts } from "../state/labels";

const readFonts = async (): Promise<LabelFonts> => {
  const constants = dbManager.connections.read.getRepository("SharedConstant");
  const [row] = await constants.find({ where: { name: "FONTS" }, select: ["value"] });
  const fonts: unknown = JSON.parse(row?.value || "{}");
  return isRecord(fonts) ? fonts : {};
};

/** What reads fonts is large, and no screen waits for it. */
const prepareFonts = async (): Promise<void> => {
  const { ensureFonts } = await import("../../rendering/pipeline/labelFonts");
  await ensureFonts();
};

/** Whoever opens a screen of labels is about to print one. */
export function* preparePrintPipeline(): SagaGenerator<void> {
  const { err, res: fonts = {} } = yield* effectResult(() => call(readFonts));
  if (err) logLabels.error("LABEL_FONTS_NOT_READ", err);
  yield* put(setExtendedFonts(fonts));
  yield* effectResult(() => call(prepareFonts));
}
