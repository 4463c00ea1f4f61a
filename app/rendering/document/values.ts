import type { DateTime } from "../../core/time";
import type { Issue } from "./issues";
import type { ItemSettings, Label, PrintPlace } from "./template";

/** The value of one item of a label. An item without a value shows that it has none. */
export interface ItemValue {
  /** A text for most kinds; parts of a barcode, weekdays, or a record of nutrition facts. */
  readonly value?: unknown;
  /** The format of a barcode. */
  readonly format?: string;
  /** Hides a picture. */
  readonly isHidden?: boolean;
}

export interface TemplateValues {
  /** By the items' ids. */
  readonly items: Readonly<Record<string, ItemValue>>;
  /** Also draws the outlines of rows and items. */
  readonly debug: boolean;
  /** The layout of the texts in the label's last print. */
  readonly cache?: unknown;
  readonly errors: readonly Issue[];
}

export interface DerivationOptions {
  /** The template's settings for its items, by their ids. */
  readonly template: Readonly<Record<string, ItemSettings | undefined>>;
  readonly label: Pick<Label, "name" | "templateVars" | "product">;
  readonly debug?: boolean;
  readonly place?: PrintPlace;
  /** When the label is printed: now, and the same for all its items. */
  readonly time?: DateTime;
}
