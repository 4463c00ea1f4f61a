import type { LabelVariables } from "../../database/repositories/DateCodeRepository";

type ById<Value> = Readonly<Record<string, Value>>;

/** Inches. Continuous stock has no height. */
export interface LabelSize {
  readonly width: number;
  readonly height?: number | null;
}

export const BorderStyle = { Solid: "solid", Dashed: "dashed", Dotted: "dotted" } as const;

/** Widths and gaps are dots of a printer with the usual resolution. */
export interface BorderSettings {
  /** Whether the borders are drawn. */
  readonly useBorder?: boolean;
  readonly top?: number;
  readonly right?: number;
  readonly bottom?: number;
  readonly left?: number;
  readonly style?: (typeof BorderStyle)[keyof typeof BorderStyle];
  readonly dash?: number;
  readonly gap?: number;
}

/** What sections, columns and rows have in common. */
export interface LayoutElement {
  /** The ids of the parts in it, from top to bottom or from left to right. */
  readonly order: readonly string[];
  /** The size in percent of the part around it. */
  readonly size: number;
  /** Replaces `size` for the place at which the next part begins. */
  readonly derivedSize?: number;
  readonly border?: BorderSettings;
  /** White on black. */
  readonly invertColors?: boolean;
}

export interface Section extends LayoutElement {
  /** Percent of its height. */
  readonly padding?: { readonly top?: number; readonly bottom?: number };
}

export interface Column extends LayoutElement {
  /** Percent of its width. */
  readonly padding?: { readonly left?: number; readonly right?: number };
  /** Degrees clockwise, in quarter turns. */
  readonly rotation?: number;
}

export interface Row extends LayoutElement {
  readonly wrap?: boolean;
  /** "Left", "Center" or "Right"; anything else centres. */
  readonly align?: string;
  /** The largest height of its text, in dots of a printer with the usual resolution. */
  readonly maxFont?: number;
  /** What happens when its text does not fit at its smallest size. */
  readonly minFontHandling?: "noAction" | "errorBlockPrinting";
}

export interface TemplateItem {
  /** An `ItemType`. Newer templates may have others. */
  readonly type: string;
  /** Its caption, and the words of a fixed text. */
  readonly text?: string;
  /** The name that people read when they are asked for its value. */
  readonly label?: string;
  /** Weekdays, for a bar of them. */
  readonly value?: readonly number[];
  /** A family of fonts, and which of its faces. */
  readonly font?: string;
  readonly fontWeight?: number;
  readonly fontStyle?: string;
  /** The smallest height of its text, in dots of a printer with the usual resolution. */
  readonly minFont?: number;
  readonly useScale?: boolean;
  readonly first?: boolean;
  readonly unique?: boolean;
}

/** The layout of a label, without its values. */
export interface TemplateDocument {
  readonly size: LabelSize;
  readonly layout: {
    readonly order: readonly string[];
    readonly sections: ById<Section>;
    readonly columns: ById<Column>;
    readonly rows: ById<Row>;
    readonly items: ById<TemplateItem>;
  };
  /** The fields that labels fill in, by kind: names, or the values of labels that have none. */
  readonly tags?: Readonly<Partial<Record<"text" | "duration" | "barcode" | "qrcode", ById<string>>>>;
  readonly font?: string;
  /** The version of the renderer that it was made for. */
  readonly glyphorVersion?: string | null;
}

/** The template's settings for one item. Their fields depend on its kind. */
export type ItemSettings = Readonly<Record<string, unknown>>;

export interface BarcodeParts {
  readonly manufacturerCode?: string;
  readonly numberSystem?: string;
  readonly productCode?: string;
  /** "calculatedFromPrice" takes the price for the product code. */
  readonly productCodeSource?: string;
}

export interface StoredDuration {
  /** Seconds from the time of printing. */
  readonly value?: number | string | null;
  /** The unit that it was entered in. */
  readonly interval?: number;
}

/** A label's values for the fields of its template. Labels that are made on the device may have none. */
export interface LabelFields {
  readonly text?: ById<string>;
  readonly barcode?: ById<string | BarcodeParts>;
  readonly qrcode?: ById<string>;
  readonly duration?: ById<StoredDuration>;
  /** This and the following fields have the ids of items as keys. */
  readonly svg?: ById<string>;
  readonly image?: ById<{ readonly imageData?: string }>;
  readonly price?: ById<ItemSettings>;
  readonly weight?: ById<ItemSettings>;
}

export interface LabelTemplateVars {
  readonly fields?: LabelFields;
  /** The layout of the texts in its last print. */
  readonly cache?: unknown;
  readonly determineProductAtPrintTime?: boolean;
  readonly allowAtPrintTimeProductEdits?: boolean;
}

export type Margin = Readonly<Record<"top" | "right" | "bottom" | "left", number>>;

/** A template as it is drawn: what is stored as text is read. */
export interface LabelTemplate extends LabelSize {
  /** Global. It names one version of the template. */
  readonly id: string;
  readonly data: TemplateDocument;
  /** By the ids of items, beside the rules for what people enter. */
  readonly templateVars?: ById<ItemSettings>;
  /** Inches. */
  readonly printMargin?: { readonly [Side in keyof Margin]?: number | null } | null;
  readonly glyphor?: string | null;
}

export interface Label {
  /** Global. */
  readonly id: string;
  readonly name: string;
  readonly template: LabelTemplate;
  readonly templateVars?: LabelTemplateVars;
  readonly product?: { readonly id: string; readonly name?: string | null } | null;
}

/** The place and person of a print, which labels can show. */
export interface PrintPlace extends Partial<Pick<LabelVariables, "company">> {
  readonly location: Partial<LabelVariables["location"]>;
  /** Global. */
  readonly employeeId?: string | null;
  /** Their name. They may have signed out before the label is drawn. */
  readonly employee?: string;
}
