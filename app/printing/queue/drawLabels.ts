import { attempt } from "../../core/async/attempt";
import { DEFAULT_PRINT_DPI } from "../../core/equipment";
import { getId } from "../../core/globalId";
import { fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { dbManager } from "../../database";
import { ErrorType, WarningType } from "../../rendering/document/issues";
import type { LabelImage } from "../../rendering/pipeline/LabelImage";
import type { LabelJob, PrintObject } from "./PrintObject";
import { isSent, type Progress } from "./progress";
import { readVersions } from "./readVersions";
import { getLabelRenderContexts } from "./renderContexts";
import type { PrintTimes } from "./times";

/** A label that is ready for its printer. */
export interface DrawnLabel extends LabelJob, Pick<LabelImage, "size" | "printMargin"> {
  /** A data address. */
  readonly png: string;
}

/** The job must not be printed. The message is for people. */
export class RefusedPrint extends Error {
  override readonly name: string = "RefusedPrint";
}

/** These labels would say something else by now. The others of the job can be printed. */
export class ChangedLabels extends RefusedPrint {
  override readonly name = "ChangedLabels";

  constructor(readonly jobs: readonly LabelJob[]) {
    super(t("Somebody else has changed this meanwhile. Please look at how it is now."));
  }
}

/** The setting of a row that forbids printing when its text gets smaller than allowed. */
const ERROR_BLOCK_PRINTING = "errorBlockPrinting";

interface TemplateData {
  readonly layout?: { readonly rows?: Readonly<Record<string, { readonly minFontHandling?: string }>> };
}

/** Only the first text that is too small counts. */
const hasMinFontSizeError = (
  { label }: Pick<LabelJob, "label">,
  { inkvelIssues }: Pick<LabelImage, "inkvelIssues">,
): boolean => {
  const warning = inkvelIssues.find(({ type }) => type === WarningType.MinFontSizeConstraintBroken);
  const rows = (label.template.data as TemplateData | undefined)?.layout?.rows ?? {};
  return rows[warning?.details?.location?.rowId ?? ""]?.minFontHandling === ERROR_BLOCK_PRINTING;
};

/** The reason for which the label must not be printed, if there is one. */
export const checkInkvelIssues = (
  job: Pick<LabelJob, "label">,
  image: Pick<LabelImage, "inkvelIssues">,
): string | null => (hasMinFontSizeError(job, image) ? t("Too much text. Settings prevent printing.") : null);

/** Stores the layout of a label's texts, which makes its next print faster. The present print doesn't wait for it. */
const saveLayout = ({ id }: LabelJob["label"], { cache }: LabelImage): void => {
  const labels = dbManager.connections.write.getRepository("DateCode");
  if (cache) void attempt("LABEL_LAYOUT_NOT_SAVED", () => labels.updateLabelCache(getId(id) ?? "", cache));
};

const sum = (breakdowns: readonly LabelImage["inkvelBreakdown"][]): Readonly<Record<string, number>> => {
  const total: Record<string, number> = {};
  for (const breakdown of breakdowns)
    for (const [stage, time] of Object.entries(breakdown)) total[stage] = (total[stage] ?? 0) + time;
  return total;
};

/** Fails with a `RefusedPrint` for the first label that cannot come out as it should, or for all that were changed. */
export async function drawLabels(
  printObject: PrintObject,
  times: PrintTimes,
  progress: Progress,
): Promise<readonly DrawnLabel[]> {
  const { jobs, renderContext, requestTime, location: place } = printObject;
  const labels = jobs.map(({ label }) => label);
  // A job may wait for hours, in which the company may have added an allergen.
  const present = await readVersions(labels, renderContext, dbManager.connections.read);
  const changed = jobs.filter(
    ({ version }, at) =>
      version !== undefined && version !== present[at] && !isSent(printObject, progress, at),
  );
  if (changed.length > 0) throw new ChangedLabels(changed);
  const contexts = await getLabelRenderContexts(labels, renderContext, dbManager.connections.read);
  times.mark("fetchProductData");
  // Loaded only now: with its libraries it is larger than all other tasks that begin with the application.
  const { labelToImage } = await import("../../rendering/labelToImage");

  times.mark("inkvelStart");
  const drawn: DrawnLabel[] = [];
  const breakdowns: LabelImage["inkvelBreakdown"][] = [];
  for (const [at, job] of jobs.entries()) {
    const { label, rasterizer, transpose, debug } = job;
    const dpi = job.dpi || DEFAULT_PRINT_DPI;
    const image = await labelToImage({
      label,
      renderContext: contexts[at],
      dpi,
      rasterizer,
      transpose,
      debug,
      place,
      time: requestTime === undefined ? undefined : fromSeconds(requestTime),
    });
    const refusal = checkInkvelIssues(job, image);
    if (refusal) throw new RefusedPrint(refusal);
    const { png, err, size, printMargin, inkvelIssues, inkvelBreakdown } = image;
    const hasNoText = inkvelIssues.some(({ type }) => type === ErrorType.NoFontsLoaded);
    if (!png || hasNoText)
      throw new RefusedPrint(t("%{name} could not be drawn. Nothing was printed.", { name: label.name }), {
        cause: err,
      });
    saveLayout(label, image);
    breakdowns.push(inkvelBreakdown);
    drawn.push({ ...job, png, size, printMargin });
  }
  times.mark("inkvelEnd");
  times.note({ inkvelBreakdown: sum(breakdowns) });
  return drawn;
}
