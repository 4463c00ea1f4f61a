import { UTILITY_LABEL_IDS } from "../../core/equipment";
import { getId } from "../../core/globalId";
import { newUuid } from "../../core/uuid";
import { getLabelSize, parseLabelSize } from "../../peripherals/printers/labelSize";
import { LABEL_ID_NOT_AVAILABLE, PERSON_ID_NOT_AVAILABLE } from "../../printing/queue/events";
import { getLabelsWithParsedTemplateVars, type LabelPrint } from "../../printing/queue/getPrintObject";
import { getDefaultPrintProfiler } from "../../printing/queue/times";
import { fitToPaper } from "../utilityLabels/fitToPaper";
import type { Label, PrintRequest } from "./PrintRequest";

type Entry = LabelPrint["jobs"][number];

/** One label of a job, as the log tells of it. */
export interface LabelJobEntry extends Entry {
  readonly labelName: string;
  /** The id of the stock that the template asks for, as in the database. */
  readonly mediaProfile?: string | null;
  readonly printMargin: Label["template"]["printMargin"];
  readonly source: string;
}

export interface LabelJob extends LabelPrint {
  readonly labels: readonly Label[];
  readonly jobs: readonly LabelJobEntry[];
}

/** Companies may leave the size of a template to the paper, too. */
const takesSizeOfPaper = ({ id, template }: Label): boolean =>
  UTILITY_LABEL_IDS.includes(id) || template.width < 0;

/** `utilityLabelSize` is the paper for labels that have no size of their own. */
export function createLabelJob(
  { labels, count = 1, renderContext, isCollated = false, source = "LABELS", debug }: PrintRequest,
  { personId, utilityLabelSize }: { readonly personId?: string; readonly utilityLabelSize?: string | null },
): LabelJob {
  const paper = parseLabelSize(utilityLabelSize);
  const prepared = labels.map((label) => {
    if (!takesSizeOfPaper(label))
      return { label, labelSize: getLabelSize(label.template.width, label.template.height) };
    if (!paper) throw new Error("Nobody has chosen a size for this label");
    return { label: fitToPaper(label, paper), labelSize: utilityLabelSize ?? "" };
  });
  return {
    id: newUuid(),
    isCollated,
    labels: getLabelsWithParsedTemplateVars(prepared.map(({ label }) => label)),
    jobs: prepared.map(({ label: { id, name, template }, labelSize }) => ({
      debug,
      labelId: getId(id) || LABEL_ID_NOT_AVAILABLE,
      labelName: name,
      labelSize,
      mediaProfile: template.media?.id,
      printMargin: template.printMargin,
      source,
    })),
    numberToPrint: count,
    personId: getId(personId) ?? PERSON_ID_NOT_AVAILABLE,
    profiler: getDefaultPrintProfiler(),
    renderContext,
  };
}
