import { DEFAULT_PRINTER_PADDING_PCT } from "../core/equipment";
import { type Dots, encodePng } from "../core/png";
import { base64 } from "../platform/base64";
import { drawText } from "./drawText";
import type { RenderContext } from "./values/RenderContext";

type Margin = Readonly<Record<"top" | "right" | "bottom" | "left", number>>;

interface LabelImageRequest {
  readonly label: {
    readonly name: string;
    readonly template: {
      /** Inches. Continuous stock has no height. */
      readonly width: number;
      readonly height?: number | null;
      readonly printMargin?: { readonly [Side in keyof Margin]?: number | null } | null;
    };
  };
  readonly renderContext?: RenderContext;
  /** Dots per inch. */
  readonly dpi: number;
  readonly rasterizer?: string;
  /** Turns it by a quarter. */
  readonly transpose?: boolean;
  /** Draws the outlines of its parts too. */
  readonly debug?: boolean;
  /** What labels can print about the place where they are made, and about who prints them. */
  readonly place?: unknown;
}

interface LabelIssue {
  readonly type: string;
  readonly details?: {
    readonly location?: { readonly rowId?: string };
    readonly minFontHandling?: string;
  };
}

export const WarningType = { MinFontSizeConstraintBroken: "MinFontSizeConstraintBroken" } as const;
export const ErrorType = { NoFontsLoaded: "NoFontsLoaded" } as const;

const STAGES = [
  "loadFonts",
  "translateTemplate",
  "translateData",
  "render",
  "optimize",
  "rasterize",
] as const;

export interface LabelImage {
  /** A data address. Without one there is an error. */
  readonly png?: string;
  readonly err?: Error;
  /** Inches. */
  readonly size: { readonly width: number; readonly height?: number | null };
  /** Inches. */
  readonly printMargin: Margin;
  readonly inkvelIssues: readonly LabelIssue[];
  /** Milliseconds. */
  readonly inkvelBreakdown: Readonly<Record<(typeof STAGES)[number], number>>;
  readonly rasterizer: string;
}

/** A frame around the label's name. */
function draw(name: string, width: number, height: number): Dots {
  const rowLength = Math.ceil(width / 8);
  const bits = new Uint8Array(rowLength * height);
  const setDot = (x: number, y: number) => {
    const at = y * rowLength + (x >> 3);
    bits[at] = (bits[at] ?? 0) | (0x80 >> (x & 7));
  };
  for (let x = 0; x < width; x += 1) for (const y of [0, height - 1]) setDot(x, y);
  for (let y = 0; y < height; y += 1) for (const x of [0, width - 1]) setDot(x, y);
  drawText(name, width, height, setDot);
  return { width, height, bits };
}

/** A label as a printer wants it. It never fails: what went wrong stands in `err`. */
export async function labelToImage({
  label: { name, template },
  dpi,
  rasterizer = "inkvel",
}: LabelImageRequest): Promise<LabelImage> {
  const { width, height, printMargin } = template;
  const marginOf = (side: keyof Margin) => printMargin?.[side] || DEFAULT_PRINTER_PADDING_PCT;
  const margin = {
    top: marginOf("top"),
    right: marginOf("right"),
    bottom: marginOf("bottom"),
    left: marginOf("left"),
  };
  const dotsOf = (inches: number) => Math.max(1, Math.round(inches * dpi));
  const dots = draw(
    name,
    dotsOf(width - margin.left - margin.right),
    dotsOf((height ?? width) - margin.top - margin.bottom),
  );
  return {
    png: `data:image/png;base64,${base64.encode(encodePng(dots))}`,
    size: { width, height },
    printMargin: margin,
    inkvelIssues: [],
    inkvelBreakdown: {
      loadFonts: 0,
      translateTemplate: 0,
      translateData: 0,
      render: 0,
      optimize: 0,
      rasterize: 0,
    },
    rasterizer,
  };
}
