import { getRelativeLuminance } from "../../core/numbers/luminance";

// Colours as item templates keep them: pairs of hex digits for red, green, blue and perhaps alpha, with or without "#".

export const ITEM_COLOR_DEFAULT = { COLOR: 255, COLOR_HEX: "FF", ALPHA: 1, ALPHA_HEX: "FF" } as const;

export interface Rgba {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  /** 0 to 1. */
  readonly a: number;
}

export const toHex = (value: number = ITEM_COLOR_DEFAULT.COLOR): string =>
  value.toString(16).toUpperCase().padStart(2, "0").slice(-2);

export const alphatoHex = (alpha: number | string = ITEM_COLOR_DEFAULT.ALPHA): string =>
  toHex(Math.round(Number(alpha) * 255));

/** What is missing is white and opaque. */
export const unHex = (pair?: string): number => Number.parseInt(pair || ITEM_COLOR_DEFAULT.COLOR_HEX, 16);
export const unHexAlpha = (pair?: string): number => Math.round((unHex(pair) / 255) * 100) / 100;

const digitsOf = (color: string | null | undefined): string => (color ?? "").replace(/^#/, "").slice(0, 8);

export function hexToRgbaObject(color?: string | null): Rgba {
  const [r, g, b, a] = digitsOf(color).match(/.{1,2}/g) ?? [];
  return { r: unHex(r), g: unHex(g), b: unHex(b), a: unHexAlpha(a) };
}

export function hexToRgba(color?: string | null): string {
  const { r, g, b, a } = hexToRgbaObject(color);
  return `rgba(${r}, ${g}, ${b}, ${a})`;
}

export const rgbatoHex = (r: number, g: number, b: number, a: number | string): string =>
  toHex(r) + toHex(g) + toHex(b) + alphatoHex(a);

export const getRGBHexOnly = (color: string): string => digitsOf(color).slice(0, 6);

/** The colour in which text can be read on that background. */
export function getTextColor(color?: string | null): "black" | "white" {
  const { r, g, b, a } = hexToRgbaObject(color);
  return getRelativeLuminance(r, g, b) > 0.179 || a < 0.55 ? "black" : "white";
}
