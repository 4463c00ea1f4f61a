import { NUMBERS } from "../document/transforms";
import type { XmlElement } from "../document/xml";

/** How shapes are drawn, as far as a printer of black dots can follow. Colours are darknesses: 1 is black. */
export interface Style {
  readonly fill: number | null;
  readonly stroke: number | null;
  readonly opacity: number;
  readonly fillOpacity: number;
  readonly strokeOpacity: number;
  readonly evenOdd: boolean;
  readonly strokeWidth: number;
  readonly dashes: readonly number[];
  readonly cap: string;
  readonly join: string;
  readonly fontSize: number;
  readonly anchor: string;
}

export const PLAIN_STYLE: Style = {
  fill: 1,
  stroke: null,
  opacity: 1,
  fillOpacity: 1,
  strokeOpacity: 1,
  evenOdd: false,
  strokeWidth: 1,
  dashes: [],
  cap: "butt",
  join: "miter",
  fontSize: 16,
  anchor: "start",
};

const NAMED: Readonly<Record<string, string>> = {
  black: "#000",
  currentcolor: "#000",
  white: "#fff",
  gray: "#808080",
  grey: "#808080",
  silver: "#c0c0c0",
  red: "#f00",
  maroon: "#800000",
  yellow: "#ff0",
  orange: "#ffa500",
  green: "#008000",
  lime: "#0f0",
  teal: "#008080",
  navy: "#000080",
  blue: "#00f",
  purple: "#800080",
};

/** How dark a colour looks to people. */
export const darknessOf = (red: number, green: number, blue: number): number =>
  1 - (red * 0.299 + green * 0.587 + blue * 0.114) / 255;

const onPaper = (darkness: number, alpha: number): number | null => (alpha === 0 ? null : darkness * alpha);

/** The darkness of a colour. Null stands for no colour, undefined for one that only a browser knows. */
function readColor(text: string): number | null | undefined {
  const color = text.trim().toLowerCase();
  if (color === "none" || color === "transparent") return null;
  const hex = /^#([0-9a-f]{3,8})$/.exec(NAMED[color] ?? color)?.[1];
  if (hex) {
    const parts = (hex.length < 6 ? hex.replace(/./g, "$&$&") : hex).match(/../g) ?? [];
    const [red = 0, green = 0, blue = 0, alpha = 255] = parts.map((part) => Number.parseInt(part, 16));
    return onPaper(darknessOf(red, green, blue), alpha / 255);
  }
  if (!color.startsWith("rgb") || color.includes("/")) return undefined;
  const [red = 0, green = 0, blue = 0, alpha = 1] = (color.match(NUMBERS) ?? []).map(Number);
  const scale = color.includes("%") ? 2.55 : 1;
  return onPaper(darknessOf(red * scale, green * scale, blue * scale), alpha);
}

/** A colour that nobody knows becomes black, so that its shape is not left out. */
function readKnownColor(text: string): number | null {
  const color = readColor(text);
  return color === undefined ? 1 : color;
}

const readOpacity = (text: string): number => {
  const opacity = Number.parseFloat(text) / (text.endsWith("%") ? 100 : 1);
  return Number.isNaN(opacity) ? 1 : Math.min(1, Math.max(0, opacity));
};

/** Functions that apply an attribute, or a declaration in `style`. */
const READERS: Readonly<Record<string, (value: string, style: Style) => Partial<Style>>> = {
  fill: (value) => ({ fill: readKnownColor(value) }),
  stroke: (value) => ({ stroke: readKnownColor(value) }),
  opacity: (value, { opacity }) => ({ opacity: opacity * readOpacity(value) }),
  "fill-rule": (value) => ({ evenOdd: value === "evenodd" }),
  "fill-opacity": (value) => ({ fillOpacity: readOpacity(value) }),
  "stroke-opacity": (value) => ({ strokeOpacity: readOpacity(value) }),
  "stroke-width": (value) => ({ strokeWidth: Number.parseFloat(value) || 0 }),
  "stroke-dasharray": (value) => ({ dashes: (value.match(NUMBERS) ?? []).map(Number) }),
  "stroke-linecap": (value) => ({ cap: value }),
  "stroke-linejoin": (value) => ({ join: value }),
  "font-size": (value) => ({ fontSize: Number.parseFloat(value) || PLAIN_STYLE.fontSize }),
  "text-anchor": (value) => ({ anchor: value }),
  display: (value) => (value === "none" ? { opacity: 0 } : {}),
  visibility: (value) => (value === "hidden" ? { opacity: 0 } : {}),
};

/** The style of an element, which the elements in it inherit. */
export function getStyle(outer: Style, { attributes }: XmlElement): Style {
  let style = outer;
  const read = (name: string, value: string) => {
    const reader = Object.hasOwn(READERS, name) ? READERS[name] : undefined;
    if (reader && value !== "inherit") style = { ...style, ...reader(value, style) };
  };
  for (const name in attributes) read(name, String(attributes[name]));
  if (attributes.style)
    for (const declaration of String(attributes.style).split(";")) {
      const [name = "", value = ""] = declaration.split(":");
      read(name.trim(), value.trim());
    }
  return style;
}

const COLOR = /(?:^|;)\s*(?:fill|stroke)\s*:\s*([^;]*)/g;

/** Whether only a browser can tell how dark the element is. */
export function hasUnknownColor({ attributes: { fill, stroke, style } }: XmlElement): boolean {
  const declared = [...String(style ?? "").matchAll(COLOR)].map(([, color]) => color);
  return [fill, stroke, ...declared].some(
    (color) => color !== undefined && color !== "inherit" && readColor(String(color)) === undefined,
  );
}
