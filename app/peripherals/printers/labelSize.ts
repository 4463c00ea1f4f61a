import type { PrinterFields } from "./PrinterFields";

/** Inches. Continuous stock has no height. */
export interface LabelSize {
  readonly width: number;
  readonly height?: number;
}

const SIZE = /^\s*(\d*\.?\d+)\s*(?:x\s*(\d*\.?\d+)\s*)?$/i;

/** Reads "2x1", or "2" for continuous stock. Gives nothing for any other text. */
export function parseLabelSize(text: string | null | undefined): LabelSize | undefined {
  const [, width, height] = SIZE.exec(text ?? "") ?? [];
  if (!Number(width) || (height !== undefined && !Number(height))) return undefined;
  return height === undefined ? { width: Number(width) } : { width: Number(width), height: Number(height) };
}

/** Whether the stock is continuous: it has to be cut, and each label has to tell its length. */
export const isContinuous = (labelSize: string | null | undefined): boolean => {
  const size = parseLabelSize(labelSize);
  return size !== undefined && size.height === undefined;
};

/** The size of a printer's labels, which may stand among its settings alone. */
export const labelSizeOf = ({
  configuration,
  labelSize,
}: Pick<PrinterFields, "configuration" | "labelSize">): string | null | undefined =>
  configuration?.labelSize || labelSize;

/** Writes a size as printers and preferences have it, such as "2x1". */
export const getLabelSize = (width: number, height?: number | null): string =>
  height == null ? String(width) : `${width}x${height}`;

/** Whether the text is a size that a printer can have. */
export const checkIsValidLabelSize = (text: string | null | undefined): boolean =>
  parseLabelSize(text) !== undefined;

/** Sorts sizes by width, then by height. */
export const compareLabelSizes = (one: LabelSize, other: LabelSize): number =>
  one.width - other.width || (one.height ?? 0) - (other.height ?? 0);
