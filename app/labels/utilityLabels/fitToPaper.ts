import type { LabelSize } from "../../peripherals/printers/labelSize";
import type { Label } from "../printing/PrintRequest";

/** Labels that every location has are as large as the paper. Continuous paper is cut as long as it is wide. */
export function fitToPaper(label: Label, { width, height = width }: LabelSize): Label {
  const size = { width, height };
  const { template } = label;
  return { ...label, template: { ...template, ...size, data: { ...(template.data as object), size } } };
}
