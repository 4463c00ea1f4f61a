import type { ItemLocation } from "./issues";

type Entries = Readonly<Record<string, unknown>>;

/**
 * Results of rendering that can be used again. Layouts of rows are stored with the label, so that its next print
 * needn't fit the same texts again. Results for the whole label are kept for one print.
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

  /** The part that is stored with the label. */
  toJS(): { readonly rows: Entries } {
    return { rows: Object.fromEntries(this.rows) };
  }
}

const rowKey = ({ sectionId = "", columnId = "", rowId = "" }: Partial<ItemLocation>, key: string) =>
  JSON.stringify([sectionId, columnId, rowId, key]);
