/*
 * Collects the moments at which a print job passes its stages and logs the durations between them.
 * A profiler starts with the current time, PrintTimes adds further moments while the job runs, and
 * the breakdown subtracts neighbouring ones. A job without a profiler passes through all of this
 * without an error and is logged without durations.
 */
import { logLabels } from "../../core/logging";
import { getLabelSize } from "../../peripherals/printers/labelSize";
import { clock } from "../../platform/clock";
import type { PrintObject, PrintProfiler } from "./PrintObject";

// How long each stage of a print takes.

export const getDefaultPrintProfiler = (): PrintProfiler => ({ start: clock.now() });

/** The beginning or end of a stage. */
export type Stage = {
  /**
   * Keeps the names whose value is a number and turns the others into never, which drops out of
   * the union. Without -? the optional ones would add undefined to it.
   */
  [Name in keyof PrintProfiler]-?: PrintProfiler[Name] extends number | undefined ? Name : never;
}[keyof PrintProfiler];

/** Collects the times of a running job. A job without a profiler has none. */
export class PrintTimes {
  #times: PrintProfiler | undefined;

  constructor(profiler: PrintProfiler | undefined) {
    this.#times = profiler;
  }
  get profiler(): PrintProfiler | undefined {
    return this.#times;
  }
  note(times: PrintProfiler): void {
    // Builds a new object, so a profiler handed out earlier keeps its values. A stage noted twice
    // has the later time.
    if (this.#times) this.#times = { ...this.#times, ...times };
  }
  mark(stage: Stage): void {
    this.note({ [stage]: clock.now() });
  }
}

/** The milliseconds between two stages. Undefined if one of them did not happen. */
export const timeBetween = (times: PrintProfiler | undefined, from: Stage, to: Stage): number | undefined => {
  const { [from]: start, [to]: end } = times ?? {};
  // From 1000 to 1250 gives 250. A time of 0 counts as missing, but a difference of 0 is a result
  // and is logged.
  return start && end ? end - start : undefined;
};

/** Leaves out missing values. */
export const present = (values: Readonly<Record<string, unknown>>) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));

export const logPrintPipelineBreakdown = (
  { id: jobId, jobs }: Pick<PrintObject, "id" | "jobs">,
  times: PrintProfiler | undefined,
): void => {
  const took = (from: Stage, to: Stage) => timeBetween(times, from, to);
  // Taken out beforehand because inkvel is an object, which would be logged even if its total were
  // undefined.
  const total = took("inkvelStart", "inkvelEnd");
  logLabels("PRINT_PIPELINE_TIMES", {
    jobId,
    printInfo: jobs.map(({ label: { template }, dpi }) => ({
      labelSize: getLabelSize(template.width, template.height),
      dpi,
    })),
    ...present({
      fullTime: took("start", "end"),
      fetchProductData: took("start", "fetchProductData"),
      inkvelPrep: took("fetchProductData", "inkvelStart"),
      inkvel: total === undefined ? undefined : { total, ...times?.inkvelBreakdown },
      inPrintQueue: took("inkvelEnd", "statusCheckStart"),
      statusCheck: took("statusCheckStart", "statusCheckEnd"),
      chooseInterface: took("statusCheckEnd", "transferStart"),
      transferToPrinter: took("transferStart", "transferEnd"),
      cleanUp: took("transferEnd", "end"),
      interfaces: times?.interfaces,
    }),
  });
};
