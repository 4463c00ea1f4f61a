/**
 * Looks up a print head's width by model and resolution. Unlisted models count as narrow, and
 * resolutions other than 300 as 203.
 */
const WIDE = { 203: 832, 300: 1280 } as const;
const NARROW = { 203: 448, 300: 640 } as const;

const WIDTHS: Readonly<Record<string, typeof WIDE | { readonly 203: 1248; readonly 300: 1248 }>> = {
  ZT111: { 203: 1248, 300: 1248 },
  ZD420: WIDE,
  ZD421: WIDE,
};

/** Dots, for a printer that does not tell. */
export const getDefaultPrintHeadWidth = (model?: string | null, dpi?: number | null): number =>
  (WIDTHS[model ?? ""] ?? NARROW)[dpi === 300 ? 300 : 203];
