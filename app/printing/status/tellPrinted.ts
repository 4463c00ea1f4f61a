import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { getAbbreviatedDelimitedList } from "../../core/text/text";
import { addToast, removeToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { codeToMessage } from "../messages";
import { checkSinglePrinterStatus } from "./checkSinglePrinterStatus";
import { getHoldUp } from "./holdUps";

/** Milliseconds in which a label is printed. After that, the printer knows whether the roll is empty. */
const LABEL_COMES_OUT = 1000;
/** Milliseconds between two checks of a printer that waits for somebody. */
const TIME_TO_SEE_TO_IT = 5000;
/** Milliseconds for which people see what was printed. On a phone it covers labels that they may want next. */
const STAYS = 3000;
const NAMES_TOLD = 3;
/** The notice of what was printed last. */
export const PRINTED = "PRINTED";

/** Says why labels wait in their printer, until it goes on. False for one that was turned off instead, and has lost them. */
function* tellWhileHeldUp(printerId: string): SagaGenerator<boolean> {
  let told: ReturnType<typeof getHoldUp>;
  try {
    for (;;) {
      const { printerStatus } = yield* checkSinglePrinterStatus(printerId);
      const reason = getHoldUp(printerStatus);
      if (!reason) return !told || printerStatus === PrinterStatus.READY;
      if (reason !== told) {
        const printer = yield* select(selectPrinterDeviceByDeviceId, printerId);
        const content = codeToMessage(reason, printer?.printerName ?? printer?.name);
        yield* put(removeToast(printerId));
        yield* put(addToast({ toastId: printerId, content }));
        told = reason;
      }
      yield* call(pause, TIME_TO_SEE_TO_IT);
    }
  } finally {
    if (told) yield* put(removeToast(printerId));
  }
}

/**
 * Tells people when labels are printed, which is long after they were sent, or why they wait. They might else print them
 * again.
 */
export function* tellPrinted(printerId: string, labels: readonly string[]): SagaGenerator<void> {
  let left = Math.max(labels.length, 1) * LABEL_COMES_OUT;
  // Each check delays the printer a little, so the pauses between them grow.
  for (let wait = LABEL_COMES_OUT; left > 0; wait *= 2) {
    yield* call(pause, Math.min(wait, left));
    left -= wait;
    if (!(yield* tellWhileHeldUp(printerId))) return;
  }
  const names = getAbbreviatedDelimitedList([...new Set(labels)].filter(Boolean), NAMES_TOLD);
  if (names === "") return;
  const content = t("Printed: %{names}", { names });
  yield* put(removeToast(PRINTED));
  yield* put(addToast({ toastId: PRINTED, content, hideDismiss: true, timeOut: STAYS }));
}
