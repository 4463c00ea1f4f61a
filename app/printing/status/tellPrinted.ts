import { all, call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import { groupBy } from "../../core/records/groupBy";
import { getAbbreviatedDelimitedList, getDelimitedList } from "../../core/text/text";
import { addToast, removeToast } from "../../core/toaster/toasts";
import { t } from "../../core/translator";
import type { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectPrinterDeviceByDeviceId } from "../../peripherals/state/printers";
import { getUptime } from "../../peripherals/zebra/operations";
import { clock } from "../../platform/clock";
import { codeToMessage, MESSAGE_CODES } from "../messages";
import { noteMissingLabels, noteWaitingLabels } from "../state/printerQueue";
import { checkSinglePrinterStatus } from "./checkSinglePrinterStatus";
import { countWaiting, LabelsInPrinter, type LabelsInPrinters, type SentLabel } from "./LabelsInPrinter";

/** States in which a printer keeps its labels until somebody helps. */
const HOLD_UPS = ["PAPER_OUT", "PRINTER_PAUSED", "PRINTER_LID_OPEN"] as const;

/** Milliseconds in which a label is printed. After that, the printer knows whether the roll is empty. */
const LABEL_COMES_OUT = 1000;
/** Milliseconds. No printer restarts within this time. */
const SHORTER_THAN_A_RESTART = 5000;
/** The most milliseconds between two checks, so that the printer needn't be asked each time whether it has restarted. */
const BETWEEN_CHECKS = 4000;
/** The same for a printer that doesn't answer. */
const UNTIL_IT_IS_BACK = 60_000;
/** Milliseconds for which people see what was printed. On a phone it covers labels that they may want next. */
const STAYS = 3000;
const NAMES_TOLD = 3;
/** The notice of what was printed last. */
export const PRINTED = "PRINTED";

const getReason = (status: PrinterStatus, isAway: boolean) =>
  isAway ? MESSAGE_CODES.PRINTER_UNAVAILABLE : HOLD_UPS.find((known) => known === status);

const describeMissing = (labels: readonly SentLabel[], printerName: string): string => {
  const names = [...groupBy(labels, ({ name }) => name)].map(([name, same]) => {
    const count = same.reduce((sum, { copies }) => sum + copies, 0);
    return count > 1 ? `${name} (${count})` : name;
  });
  return t(
    "The printer was out of reach. These labels may be missing: %{names}. Have a look before you print them again. (%{printerName})",
    { names: getDelimitedList(names), printerName },
  );
};

function* tellMissing(labels: readonly SentLabel[], printerName: string): SagaGenerator<void> {
  if (labels.length > 0) yield* put(addToast({ content: describeMissing(labels, printerName) }));
  for (const [id, missing] of groupBy(labels, ({ jobId }) => jobId))
    yield* put(noteMissingLabels(id, describeMissing(missing, printerName)));
}

/**
 * When the printer was switched on at the latest, in milliseconds since 1970, or 0 if it has had no time to restart since
 * it had all of the labels. Gives nothing when it doesn't tell.
 */
function* findStart(printerId: string, labels: LabelsInPrinter): SagaGenerator<number | undefined> {
  if (clock.now() - labels.time < SHORTER_THAN_A_RESTART) return 0;
  const { res } = yield* getUptime(printerId);
  return res === undefined ? undefined : clock.now() - res * 1000;
}

/** Follows the labels in a printer until none is left, and says why they wait, or which of them it has lost. */
function* followLabels(
  printerId: string,
  labels: LabelsInPrinter,
  printers: LabelsInPrinters,
): SagaGenerator<void> {
  let told: ReturnType<typeof getReason>;
  try {
    let wait = LABEL_COMES_OUT;
    while (!labels.isEmpty) {
      yield* call(pause, wait);
      const time = clock.now();
      const { printerStatus, held } = yield* checkSinglePrinterStatus(printerId);
      const printer = yield* select(selectPrinterDeviceByDeviceId, printerId);
      const name = printer?.printerName ?? printer?.name ?? "";
      // Removed printers stay known, but no way leads there.
      if (!printer?.configuredPrinter && !printer?.interfaces.length) labels.forget();
      else if (held) yield* tellMissing(labels.hear(held, time, yield* findStart(printerId, labels)), name);
      else labels.miss(time);
      yield* put(noteWaitingLabels(countWaiting(printers)));
      const reason = labels.isEmpty ? undefined : getReason(printerStatus, !held);
      if (reason !== told) {
        yield* put(removeToast(printerId));
        if (reason) yield* put(addToast({ toastId: printerId, content: codeToMessage(reason, name) }));
        told = reason;
      }
      wait = Math.min(2 * wait, held ? BETWEEN_CHECKS : UNTIL_IT_IS_BACK);
    }
  } finally {
    if (told) yield* put(removeToast(printerId));
  }
}

/**
 * Tells people when labels are printed, which is long after they were sent, or why they wait. They might else print them
 * again.
 */
export function* tellPrinted(printers: LabelsInPrinters): SagaGenerator<void> {
  // With `yield*`, what follows would run as well when the next label ends this.
  yield* all([...printers].map(([printerId, labels]) => call(followLabels, printerId, labels, printers)));
  const printed = new Set([...printers.values()].flatMap((labels) => [...labels.printed]));
  const names = getAbbreviatedDelimitedList([...printed].filter(Boolean), NAMES_TOLD);
  if (names === "") return;
  const content = t("Printed: %{names}", { names });
  yield* put(removeToast(PRINTED));
  yield* put(addToast({ toastId: PRINTED, content, hideDismiss: true, timeOut: STAYS }));
}

export const tellTestPrinted = (printerId: string): SagaGenerator<void> =>
  tellPrinted(
    new Map([
      [printerId, new LabelsInPrinter([{ jobId: "", name: t("Test Print"), copies: 1, time: clock.now() }])],
    ]),
  );
