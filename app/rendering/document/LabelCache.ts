import type { ItemLocation } from "./issues";

type Entries = Readonly<Record<string, unknown>>;

/**
 * What rendering worked out about a label. What it knows of rows is kept with the label, so that its next print need not fit the
 * same texts again; what it knows of the whole label lasts for one print.
 */
export class LabelCache {
  static readonly Keys = {
    TextWrapping: "TextWrapping",
    TextLayoutAndContent: "TextLayoutAndContent",
  } as const;

  private readonly rows: Map<string, unknown>;
  private readonly label = new Map<string, unknown>();
  private changed = false;

  constructor(saved?: unknown) {
    const rows = (saved as { readonly rows?: Entries } | null | undefined)?.rows;
    this.rows = new Map(Object.entries(rows ?? {}));
  }

  getRowData(location: Partial<ItemLocation>, key: string): unknown {
    return this.rows.get(rowKey(location, key));
  }

  addRowData(location: Partial<ItemLocation>, key: string, data: unknown): void {
    this.rows.set(rowKey(location, key), data);
    this.changed = true;
  }

  getLabelData<Data>(key: string, fallback: Data): Data {
    return this.label.has(key) ? (this.label.get(key) as Data) : fallback;
  }

  addLabelData(key: string, data: unknown): void {
    this.label.set(key, data);
  }

  /** Whether it has more than what was saved. */
  get isChanged(): boolean {
    return this.changed;
  }

  /** What is saved. */
  toJS(): { readonly rows: Entries } {
    return { rows: Object.fromEntries(this.rows) };
  }
}

const rowKey = ({ sectionId = "", columnId = "", rowId = "" }: Partial<ItemLocation>, key: string) =>
  JSON.stringify([sectionId, columnId, rowId, key]);
