import JsBarcode from "jsbarcode";

export interface BarcodePart {
  /** 1 for black and 0 for white, each as wide as the narrowest bar. */
  readonly data: string;
  /** The digits below this part. */
  readonly text: string;
  /** The bars reach down between the digits. */
  readonly isLong: boolean;
}

interface EncodeOptions {
  /** All digits below the bars, none beside them. */
  readonly flat?: boolean;
}

/** Fails with a message when the format can't encode the text. */
export function encodeBarcode(
  text: string,
  format: string,
  { flat = false }: EncodeOptions = {},
): readonly BarcodePart[] {
  const drawing: {
    encodings?: readonly {
      readonly data: string;
      readonly text: string;
      readonly options: { readonly height: number };
    }[];
  } = {};
  try {
    JsBarcode(drawing, text, { format, flat, width: 1, height: 0, margin: 0 });
  } catch (error) {
    // The library throws a text for an invalid value, and another error for an unknown format.
    throw new Error(typeof error === "string" ? error : `There is no barcode format "${format}"`);
  }
  const parts = drawing.encodings ?? [];
  if (parts.length === 0) throw new Error(`There is no barcode format "${format}"`);
  return parts.map(({ data, text: below, options }) => ({ data, text: below, isLong: options.height > 0 }));
}
