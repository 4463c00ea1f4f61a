import { UTILITY_LABEL_IDS } from "../../core/equipment";
import type { LabelSize } from "../../peripherals/printers/labelSize";
import type { Label } from "../printing/PrintRequest";

/**
 * Whether a label takes the size of the paper. Those that every location has do, and those whose template a company has
 * left without a size.
 */
export const takesSizeOfPaper = ({
  id,
  template,
}: Pick<Label, "id"> & { readonly template: Pick<Label["template"], "width"> }): boolean =>
  UTILITY_LABEL_IDS.includes(id) || template.width < 0;

/** Continuous paper is cut as long as it is wide. */
export function fitToPaper<Fitted extends { readonly template: { readonly data?: unknown } }>(
  label: Fitted,
  { width, height }: LabelSize,
): Fitted {
  const data = { ...(label.template.data as object), size: { width, height: height ?? width } };
  return { ...label, template: { ...label.template, width, height, data } };
}
