import type { Tablet, World } from "./world";

export type Query = (sql: string, id: string) => readonly Readonly<Record<string, unknown>>[];

/** Names an entry by its number. It is one word, since a number that stands alone in a log could be somebody's PIN. */
export const nameEntry = (count: number): string => `entry-${count}`;

/** An answer's two columns as one value, since people enter them together. */
export const ANSWER = "json_array(resultText, resultDouble)";
export const NO_ANSWER = "[null,null]";

/** The columns that people fill in, by table. The application works out all others, and the results of formulas. */
const ENTERED: Readonly<Record<string, readonly string[]>> = {
  Note: ["body", "flagged"],
  NoteAction: ["body"],
  File: ["itemResultId"],
  Person: ["firstName", "active"],
  ItemResult: [ANSWER],
};
/** Condition for rows of `ItemResult`: formulas and items that are answered from flags aren't entered by people. */
export const IS_ENTERED = `itemTemplateId NOT IN (SELECT id FROM ItemTemplate
  WHERE resultFormula IS NOT NULL OR itemTemplateAutoCompleteConditionId IS NOT NULL)`;

/** Reads the earlier answers to an item, which later ones have replaced. */
export const readHistory = (query: Query, itemId: string, table = "ItemResult"): readonly unknown[] =>
  query(
    `SELECT json_array(audit.resultText, audit.resultDouble) AS answer FROM ${table} item
      JOIN ItemAudit audit ON audit.listInstanceId = item.listInstanceId
        AND audit.itemTemplateId = item.itemTemplateId WHERE item.id = ?`,
    itemId,
  ).map(({ answer }) => answer);

interface Entry {
  readonly value: unknown;
  /** When the answer was given; null for everything that is no answer. */
  readonly time: unknown;
}

/** Remembers what was entered on which device, to find what got lost. */
export class Edits {
  private readonly written = new Map<string, Map<string, unknown>>();
  /** All values that a column has had, including those that were replaced later. */
  private readonly everWritten = new Map<string, unknown[]>();

  constructor(private readonly world: World) {}

  /** Notes which columns an action changes on its device. Even an action that fails may have changed some. */
  async watch<Result>(tablet: Tablet, act: () => Promise<Result>): Promise<Result | undefined> {
    const before = await this.read(tablet);
    try {
      return await act();
    } catch {
      return undefined;
    } finally {
      const after = await this.read(tablet);
      for (const [key, entry] of after) {
        const old = before.get(key);
        // An answer with the same value but a new time was given once more.
        if (entry.value !== (old?.value ?? null) || entry.time !== (old?.time ?? null))
          this.note(tablet, key, entry.value);
      }
    }
  }

  /** Finds lost entries: columns whose value on the server is the latest entry of none of the devices. */
  findLost(query: Query): readonly string[] {
    return [...this.written].flatMap(([key, writers]) => {
      const [table = "", id = "", column = ""] = key.split("/");
      const [value] = query(`SELECT ${column} AS value FROM ${table} WHERE id = ?`, id).map(
        (row) => row.value,
      );
      const latest = [...writers.values()];
      if (latest.includes(value)) return [];
      // An earlier answer may stand if its list was submitted before the latest answers arrived. Those are in the
      // history then.
      const history = column === ANSWER ? [NO_ANSWER, ...readHistory(query, id, table)] : [];
      const former = [NO_ANSWER, ...(this.everWritten.get(key) ?? [])];
      if (latest.some((text) => history.includes(text)) && former.includes(value)) return [];
      const entered = [...writers].map(([name, text]) => `${name}: ${String(text)}`).join(", ");
      return [`${key} is ${String(value)}, entered were ${entered}`];
    });
  }

  note(tablet: Tablet, key: string, value: unknown): void {
    this.written.set(key, (this.written.get(key) ?? new Map<string, unknown>()).set(tablet.name, value));
    this.everWritten.set(key, [...(this.everWritten.get(key) ?? []), value]);
  }

  private async read(tablet: Tablet): Promise<ReadonlyMap<string, Entry>> {
    const entries = new Map<string, Entry>();
    for (const [table, columns] of Object.entries(ENTERED)) {
      const [time, condition] = table === "ItemResult" ? ["completionTime", IS_ENTERED] : ["NULL", "1"];
      const sql = `SELECT id, ${columns.join(", ")}, ${time} AS time FROM ${table} WHERE ${condition}`;
      for (const row of await this.world.read(tablet, sql))
        for (const column of columns)
          entries.set(`${table}/${String(row.id)}/${column}`, { value: row[column], time: row.time });
    }
    return entries;
  }
}
