import type { DateTime } from "../../core/time";
import type { Issue } from "../document/issues";
import type { LabelSize, LabelTemplate, Margin, PrintPlace } from "../document/template";
import type { RenderContext } from "../values/RenderContext";

export const SupportedRasterizers = {
  /** Our own: the same dots everywhere. */
  Inkvel: "inkvel",
  /** The platform's canvas, where it draws text. Only for comparison. */
  Skia: "skia",
} as const;

/** A label as it is printed. What stands in its records as text may be read already. */
export interface DrawableLabel {
  readonly name: string;
  readonly template: Pick<LabelTemplate, "width" | "height" | "printMargin" | "glyphor"> & {
    /** Names one version of the template. */
    readonly id?: string;
    readonly data?: unknown;
    readonly templateVars?: unknown;
  };
  readonly templateVars?: unknown;
  readonly product?: { readonly id: string; readonly name?: string | null } | null;
}

export interface LabelImageRequest {
  readonly label: DrawableLabel;
  readonly renderContext?: RenderContext;
  /** Dots per inch. */
  readonly dpi: number;
  readonly rasterizer?: string;
  /** Turns it by a quarter, clockwise. */
  readonly transpose?: boolean;
  /** Draws the outlines of its parts too. */
  readonly debug?: boolean;
  /** What labels can print about the place where they are made, and about who prints them. */
  readonly place?: PrintPlace;
  /** From when its dates count: now, unless somebody has asked for it earlier. */
  readonly time?: DateTime;
}

export type Stage = "loadFonts" | "translateTemplate" | "translateData" | "render" | "optimize" | "rasterize";

/** A version of a template, the size of a label, a resolution, the loaded fonts, and a version of the application. */
export interface LayoutOrigin {
  readonly templateId?: string;
  readonly labelWidth: number;
  readonly labelHeight?: number | null;
  readonly dpi: number;
  readonly fontsVersion: number;
  readonly appVersion: string;
}

/** How the texts of a label were laid out. */
export interface SavedLayout extends LayoutOrigin {
  readonly rows: Readonly<Record<string, unknown>>;
}

export interface LabelImage {
  /** The printable area as a data address. Without one there is an error. */
  readonly png?: string;
  readonly err?: Error;
  readonly size: LabelSize;
  /** Inches. */
  readonly printMargin: Margin;
  readonly inkvelIssues: readonly Issue[];
  /** Milliseconds. */
  readonly inkvelBreakdown: Readonly<Record<Stage, number>>;
  readonly rasterizer: string;
  /** Kept with the label, it saves the next print the fitting of texts that are still the same. None when nothing is new. */
  readonly cache?: SavedLayout;
}
