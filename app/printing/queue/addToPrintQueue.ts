import { DEFAULT_PRINT_DPI, UTILITY_LABEL_IDS } from "../../core/equipment";
import { nowInSeconds } from "../../core/time";
import { submitToQueue } from "../state/printerQueue";
import type { LabelJob, PrintObject } from "./PrintObject";

const toQueuedJob = ({ debug, dpi, label, printer, rasterizer, transpose, version }: LabelJob): LabelJob => ({
  debug,
  printerId: printer.id,
  label: { ...label, logLabel: !UTILITY_LABEL_IDS.includes(label.id) },
  printer,
  dpi: dpi ?? printer.dpi ?? DEFAULT_PRINT_DPI,
  rasterizer,
  transpose,
  version,
});

/** Adds a job to the print queue. The queue also shows whether it has failed, and why. */
export const addToPrintQueue = (printObject: PrintObject) =>
  submitToQueue({
    requestTime: nowInSeconds(),
    ...printObject,
    jobs: printObject.jobs.map(toQueuedJob),
  });
