import { type SagaGenerator, select } from "typed-redux-saga";
import type { State } from "../../core/store/state";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { isOff, isSilent } from "../../peripherals/printers/PrinterStatus";
import { normalizePrinter, selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { clock } from "../../platform/clock";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { findWanted } from "../printers/usualPrinter";
import { checkSinglePrinterStatus } from "../status/checkSinglePrinterStatus";
import { getDistance } from "../status/printerStatusStore";
import type { LabelJob, PrintObject } from "./PrintObject";

/** Milliseconds in which a printer isn't asked again. Else each of many labels would wait for one that is off. */
const ANSWER_HOLDS = 60_000;

const sizeOf = ({ label: { template } }: LabelJob): string => getLabelSize(template.width, template.height);

/** The label's printer, unless it was removed or has labels of another size since. */
const findOwn = (state: State, { printer }: LabelJob) =>
  selectZebraPrinters(state).find(
    ({ id, labelSize }) => id === printer.id && labelSize === normalizePrinter(printer).labelSize,
  );

/**
 * The job with other printers for labels whose own is gone or doesn't answer. Each goes to the first that answers of those where
 * a new one would come out. Gives nothing when no label has to go elsewhere.
 */
export function* moveToPresentPrinters(
  { jobs, ...job }: PrintObject,
  /** When each printer was asked, by its id. */
  asked: Map<string, number>,
): SagaGenerator<PrintObject | undefined> {
  /** Asks the printer, since what is known of it may be a minute old. */
  function* answersNow(printer: PrinterDevice): SagaGenerator<boolean> {
    const { id } = printer;
    const isKnown = isOff(printer) || !isSilent(printer);
    if (isKnown && getDistance(asked.get(id) ?? 0) < ANSWER_HOLDS) return !isOff(printer);
    const answer = yield* checkSinglePrinterStatus(id);
    asked.set(id, clock.now());
    return !isOff(answer);
  }
  function* findOther(labelJob: LabelJob): SagaGenerator<PrinterDevice | undefined> {
    const own = yield* select(findOwn, labelJob);
    if (own && (!isSilent(own) || (yield* answersNow(own)))) return undefined;
    const labelSize = sizeOf(labelJob);
    const printers = (yield* select(selectZebraPrinters)).filter((one) => one.labelSize === labelSize);
    const preferences = yield* select(selectDevicePreferences);
    const stock = labelJob.label.template.media?.id;
    const wanted = findWanted(printers, labelSize, preferences, stock);
    for (const other of wanted) if (yield* answersNow(other)) return other;
    return own ? undefined : wanted[0];
  }
  const moved: LabelJob[] = [];
  for (const labelJob of jobs) {
    const printer = yield* findOther(labelJob);
    moved.push(printer ? { ...labelJob, printer, dpi: printer.dpi } : labelJob);
  }
  if (moved.every((labelJob, at) => labelJob === jobs[at])) return undefined;
  return { ...job, jobs: moved, printer: moved[0]?.printer ?? job.printer };
}

/** The size of a label that would come out on another one, since its printer has other labels now and no printer has these. */
export const findMissingSize = (state: State, { jobs }: PrintObject): string | undefined => {
  const printers = selectZebraPrinters(state);
  const lost = jobs.find((job) => printers.some(({ id }) => id === job.printer.id) && !findOwn(state, job));
  return lost && sizeOf(lost);
};
