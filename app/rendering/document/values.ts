import type { DateTime } from "../../core/time";
import type { Issue } from "./issues";
import type { ItemSettings, Label, PrintPlace } from "./template";

/** What one item of a label says. Without a value the item shows that it has none. */
export interface ItemValue {
  /** A text for most kinds; parts of a barcode, weekdays, or a record of nutrition facts. */
  readonly value?: unknown;
  /** Of a barcode. */
  readonly format?: string;
  /** Of a picture. */
  readonly isHidden?: boolean;
}

export interface TemplateValues {
  /** By the items' ids. */
  readonly items: Readonly<Record<string, ItemValue>>;
  /** Draws the outlines of rows and items too. */
  readonly debug: boolean;
  /** How the texts of the label's last print were laid out. */
  readonly cache?: unknown;
  readonly errors: readonly Issue[];
}

export interface DerivationOptions {
  /** What the template says of its items, by their ids. */
  readonly template: Readonly<Record<string, ItemSettings | undefined>>;
  readonly label: Pick<Label, "name" | "templateVars" | "product">;
  readonly debug?: boolean;
  readonly place?: PrintPlace;
  /** When the label is printed: now, and the same for all its items. */
  readonly time?: DateTime;
}
