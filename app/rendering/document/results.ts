import type { Issue, ItemLocation } from "./issues";
import type { LabelCache } from "./LabelCache";
import type { TransformOperation } from "./transforms";
import type { ItemValue } from "./values";
import type { XmlElement } from "./xml";

export const HorizontalAlign = { Left: "Left", Center: "Center", Right: "Right" } as const;
export type HorizontalAlign = keyof typeof HorizontalAlign;

export const VerticalAlign = { Top: "Top", Center: "Center", Bottom: "Bottom" } as const;
export type VerticalAlign = keyof typeof VerticalAlign;

export interface ItemRenderResult {
  /** The drawn item. Missing if there is nothing to draw. */
  readonly item?: XmlElement;
  readonly warnings?: readonly Issue[];
  readonly errors?: readonly Issue[];
  readonly cacheStats?: { readonly cacheHits: number; readonly cacheViableItems: number };
}

export interface LabelRenderResult {
  readonly label: XmlElement;
  readonly warnings: readonly Issue[];
  readonly errors: readonly Issue[];
  readonly cache: LabelCache;
}

/** The input for drawing an item other than a text. Sizes are in dots. */
export interface ItemProperties {
  readonly data: ItemValue;
  readonly width: number;
  readonly height: number;
  readonly hAlign: HorizontalAlign;
  /** White on black. */
  readonly invertColors: boolean;
  readonly location: ItemLocation;
  /** Dots per inch. */
  readonly dpi: number;
  /** The way from the row's coordinates to those of the label. */
  readonly rowTransforms: readonly TransformOperation[];
  readonly cache: LabelCache;
  /** Leaves texts that may wrap to a canvas that draws text by itself: they go into the cache as text chunks. */
  readonly deferTextRender: boolean;
}

export type ItemRenderer = (properties: ItemProperties) => ItemRenderResult;

/** One text of a run: texts that stand side by side in a row are laid out together. */
export interface TextItem {
  /** The attributes of its place in the label document: font, font-weight, font-style, max-font-height, min-font-height. */
  readonly item: XmlElement;
  readonly data: ItemValue;
  readonly location: ItemLocation;
}

export interface TextRunProperties {
  readonly textItems: readonly TextItem[];
  readonly rowConstraints: {
    readonly hAlign: HorizontalAlign;
    readonly width: number;
    readonly height: number;
    readonly wrapWords: boolean;
    readonly invertColors: boolean;
    readonly minFontHandling?: string;
  };
  readonly containerLocation: ItemLocation;
  readonly rowTransforms: readonly TransformOperation[];
  readonly cache: LabelCache;
  /** Leaves texts that may wrap to a canvas that draws text by itself: they go into the cache as text chunks. */
  readonly deferTextRender: boolean;
}

export type TextRunRenderer = (properties: TextRunProperties) => ItemRenderResult;
