/*
 * Turns a print request into the job that `printLocally` matches to printers and puts into the
 * queue. Labels that take the size of the paper are fitted first, and both `labels` and `jobs` are
 * then built from that list, so each entry's `labelSize` is the fitted one.
 */
import { getId } from "../../core/globalId";
import { newUuid } from "../../core/uuid";
import { getLabelSize, type LabelSize } from "../../peripherals/printers/labelSize";
import { LABEL_ID_NOT_AVAILABLE, PERSON_ID_NOT_AVAILABLE } from "../../printing/queue/events";
import { getLabelsWithParsedTemplateVars, type LabelPrint } from "../../printing/queue/getPrintObject";
import { getDefaultPrintProfiler } from "../../printing/queue/times";
import { fitToPaper, takesSizeOfPaper } from "../utilityLabels/fitToPaper";
import type { Label, PrintRequest } from "./PrintRequest";

type Entry = LabelPrint["jobs"][number];

/** One label of a job, with what the log tells of it. */
export interface PrintJobEntry extends Entry {
  readonly labelName: string;
  readonly printMargin: Label["template"]["printMargin"];
  readonly source: string;
}

export interface PrintJob extends LabelPrint {
  readonly labels: readonly Label[];
  /**
   * There is one entry for each label, not for each copy: three labels with a count of 2 give
   * three entries and a `numberToPrint` of 2.
   */
  readonly jobs: readonly PrintJobEntry[];
}

/** `paper` is the size for labels without one of their own. */
export function createPrintJob(
  {
    labels,
    count = 1,
    renderContext,
    countsAsOnHand,
    isCollated = false,
    source = "LABELS",
    debug,
    rasterizer,
  }: PrintRequest,
  { personId, paper }: { readonly personId?: string | null; readonly paper?: LabelSize },
): PrintJob {
  // Without `paper` a label keeps the size it has. `printLocally` stops earlier if a label needs
  // the paper's size and none is known.
  const sized = labels.map((label) => (paper && takesSizeOfPaper(label) ? fitToPaper(label, paper) : label));
  return {
    id: newUuid(),
    isCollated,
    labels: getLabelsWithParsedTemplateVars(sized),
    jobs: sized.map(({ id, name, template }) => ({
      debug,
      rasterizer,
      labelId: getId(id) || LABEL_ID_NOT_AVAILABLE,
      labelName: name,
      labelSize: getLabelSize(template.width, template.height),
      mediaProfile: template.media?.id,
      printMargin: template.printMargin,
      source,
    })),
    numberToPrint: count,
    personId: getId(personId) ?? PERSON_ID_NOT_AVAILABLE,
    profiler: getDefaultPrintProfiler(),
    renderContext,
    countsAsOnHand,
  };
}
