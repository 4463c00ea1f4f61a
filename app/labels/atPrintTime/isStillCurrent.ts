import { isDeepEqual } from "../../core/records/isDeepEqual";
import type { LabelPrinting } from "../printing/labelPrinting";
import type { Label } from "../printing/PrintRequest";

/** Without the layout that prints store beside the label's values. */
const getContents = ({ name, product, templateVars, template }: Label) => [
  name,
  product,
  { ...(templateVars as object | null), cache: null },
  [template.data, template.templateVars, template.requiresAuth],
];

/** Whether these labels would still be read as they were when the flow opened. */
export async function isStillCurrent(
  labels: readonly Label[],
  fetchLabelDetails: LabelPrinting["fetchLabelDetails"],
): Promise<boolean> {
  try {
    const latest = await Promise.all(labels.map(fetchLabelDetails));
    return isDeepEqual(latest.map(getContents), labels.map(getContents));
  } catch {
    // It was withdrawn.
    return false;
  }
}
