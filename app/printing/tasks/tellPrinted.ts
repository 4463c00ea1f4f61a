import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { addToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import type { PrinterState } from "../../peripherals/zebra/hostStatus";
import { codeFromStatus } from "../commands/rules";
import { codeToMessage } from "../messages";
import type { PrintObject } from "../queue/PrintObject";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";

/** Milliseconds in which a label comes out. Whether it was the last one on the roll is known then. */
const LABEL_COMES_OUT = 1000;
/** Milliseconds. Screen readers come to it when they have said what they are saying. */
const STAYS = 5000;

/** Holds the labels that it has until somebody has seen to it. */
const isHeldUp = ({ lidOpen, paperOut, paused }: PrinterState): boolean => lidOpen || paperOut || paused;

/**
 * A printer has its labels long before they are out. Who doesn't see them come hears when they are, and doesn't print them
 * again. Where they wait in the printer, everybody reads why.
 */
export function* tellPrinted(printerId: string, sent: readonly PrintObject[]): SagaGenerator<void> {
  const labels = sent.reduce((count, { jobs, numberToPrint }) => count + jobs.length * numberToPrint, 0);
  let left = Math.max(labels, 1) * LABEL_COMES_OUT;
  // Each question holds up the printer a little, so there are ever fewer of them.
  for (let wait = LABEL_COMES_OUT; left > 0; wait *= 2) {
    yield* call(pause, Math.min(wait, left));
    left -= wait;
    const { printerState } = yield* checkSinglePrinterStatus(printerId);
    if (!printerState || !isHeldUp(printerState)) continue;
    const printer = yield* select(selectPrinterDeviceByDeviceId, printerId);
    const name = printer?.printerName ?? printer?.name;
    yield* put(addToast({ toastId: printerId, content: codeToMessage(codeFromStatus(printerState), name) }));
    return;
  }
  const names = sent.flatMap(({ jobs }) => jobs.map(({ label }) => label.name)).join(", ");
  if (!names) return;
  yield* put(addToast({ content: t("Printed: %{names}", { names }), isOnlyHeard: true, timeOut: STAYS }));
}
