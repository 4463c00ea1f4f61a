import type { State } from "../../core/store/state";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { selectZebraPrinters } from "../../peripherals/state/configuredPrinters";
import { selectDevicePreferences } from "../../state/settings/selectors";
import { choosePrinter } from "../printers/usualPrinter";
import type { LabelJob, PrintObject } from "./PrintObject";

/**
 * The job with other printers for labels whose own was removed since: those that new labels would get. Gives nothing when
 * no label has to go elsewhere.
 */
export const moveToPresentPrinters = (
  state: State,
  { jobs, ...job }: PrintObject,
): PrintObject | undefined => {
  const printers = selectZebraPrinters(state);
  const move = (labelJob: LabelJob): LabelJob => {
    if (printers.some(({ id }) => id === labelJob.printer.id)) return labelJob;
    const { width, height, media } = labelJob.label.template;
    const labelSize = getLabelSize(width, height);
    const fitting = printers.filter((printer) => printer.labelSize === labelSize);
    const printer = choosePrinter(fitting, labelSize, selectDevicePreferences(state), media?.id);
    return printer ? { ...labelJob, printer, dpi: printer.dpi } : labelJob;
  };
  const moved = jobs.map(move);
  if (moved.every((labelJob, at) => labelJob === jobs[at])) return undefined;
  return { ...job, jobs: moved, printer: moved[0]?.printer ?? job.printer };
};
