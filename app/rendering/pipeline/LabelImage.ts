import type { DateTime } from "../../core/time";
import type { Issue } from "../document/issues";
import type { LabelSize, LabelTemplate, Margin, PrintPlace } from "../document/template";
import type { RenderContext } from "../values/RenderContext";

export const SupportedRasterizers = {
  /** Our own renderer, which gives the same dots on all platforms. */
  Inkvel: "inkvel",
  /** The platform's canvas, on platforms where it draws text. Only used for comparisons. */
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
  /** Turns the label by a quarter, clockwise. */
  readonly transpose?: boolean;
  /** Also draws the outlines of the label's parts. */
  readonly debug?: boolean;
  /** What labels can print about the place where they are made, and about who prints them. */
  readonly place?: PrintPlace;
  /** The time from which the label's dates count. By default it is now. */
  readonly time?: DateTime;
}

export type Stage = "loadFonts" | "translateTemplate" | "translateData" | "render" | "optimize" | "rasterize";

/**
 * Everything on which a layout depends: the version of the template, the label's size, the resolution, the loaded
 * fonts, and the version of the application.
 */
export interface LayoutOrigin {
  readonly templateId?: string;
  readonly labelWidth: number;
  readonly labelHeight?: number | null;
  readonly dpi: number;
  readonly fontsVersion: number;
  readonly appVersion: string;
}

/** The layout of a label's texts, as it is stored. */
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
  /**
   * The layout to store with the label, so that the next print needn't fit the same texts again. Missing if it hasn't
   * changed.
   */
  readonly cache?: SavedLayout;
}
