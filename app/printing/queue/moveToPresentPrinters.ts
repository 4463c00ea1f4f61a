import type { State } from "../../core/store/state";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { normalizePrinter, selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { choosePrinter, findChosen, hasStock } from "../printers/usualPrinter";
import type { LabelJob, PrintObject } from "./PrintObject";

const sizeOf = ({ label: { template } }: LabelJob): string => getLabelSize(template.width, template.height);

/** The label's printer, unless it was removed or has labels of another size since. */
const findOwn = (state: State, { printer }: LabelJob) =>
  selectZebraPrinters(state).find(
    ({ id, labelSize }) => id === printer.id && labelSize === normalizePrinter(printer).labelSize,
  );

/**
 * The job with other printers for labels whose own is gone: those that new labels would get. Where it only doesn't answer, it
 * may be back any moment, so they go to another one only if people have chosen that. Gives nothing when no label has to go
 * elsewhere.
 */
export const moveToPresentPrinters = (
  state: State,
  { jobs, ...job }: PrintObject,
): PrintObject | undefined => {
  const printers = selectZebraPrinters(state);
  const preferences = selectDevicePreferences(state);
  const move = (labelJob: LabelJob): LabelJob => {
    const own = findOwn(state, labelJob);
    if (own && own.printerStatus !== PrinterStatus.CONNECTION_ERROR) return labelJob;
    const { media } = labelJob.label.template;
    const labelSize = sizeOf(labelJob);
    const fitting = printers.filter((printer) => printer.labelSize === labelSize);
    const printer = own
      ? findChosen(
          fitting.filter((one) => hasStock(one, media?.id)),
          labelSize,
          preferences,
        )
      : choosePrinter(fitting, labelSize, preferences, media?.id);
    return printer && printer.id !== own?.id ? { ...labelJob, printer, dpi: printer.dpi } : labelJob;
  };
  const moved = jobs.map(move);
  if (moved.every((labelJob, at) => labelJob === jobs[at])) return undefined;
  return { ...job, jobs: moved, printer: moved[0]?.printer ?? job.printer };
};

/** The size of a label that would come out on another one, since its printer has other labels now and no printer has these. */
export const findMissingSize = (state: State, { jobs }: PrintObject): string | undefined => {
  const printers = selectZebraPrinters(state);
  const lost = jobs.find((job) => printers.some(({ id }) => id === job.printer.id) && !findOwn(state, job));
  return lost && sizeOf(lost);
};
