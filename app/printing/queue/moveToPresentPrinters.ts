import type { State } from "../../core/store/state";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { PrinterStatus } from "../../peripherals/printers/PrinterStatus";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { choosePrinter, findChosen, hasStock } from "../printers/usualPrinter";
import type { LabelJob, PrintObject } from "./PrintObject";

/**
 * The job with other printers for labels whose own was removed since: those that new labels would get. Where it only doesn't
 * answer, it may be back any moment, so they go to another one only if people have chosen that. Gives nothing when no label
 * has to go elsewhere.
 */
export const moveToPresentPrinters = (
  state: State,
  { jobs, ...job }: PrintObject,
): PrintObject | undefined => {
  const printers = selectZebraPrinters(state);
  const preferences = selectDevicePreferences(state);
  const move = (labelJob: LabelJob): LabelJob => {
    const own = printers.find(({ id }) => id === labelJob.printer.id);
    if (own && own.printerStatus !== PrinterStatus.CONNECTION_ERROR) return labelJob;
    const { width, height, media } = labelJob.label.template;
    const labelSize = getLabelSize(width, height);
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
