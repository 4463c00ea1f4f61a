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
