import type { Tablet, World } from "./world";

export type Query = (sql: string, id: string) => readonly Readonly<Record<string, unknown>>[];

/** In one word, since a number that stands alone in a log could be somebody's PIN. */
export const nameEntry = (count: number): string => `entry-${count}`;

/** An answer is one thing, whatever columns it has. */
export const ANSWER = "json_array(resultText, resultDouble)";
export const NO_ANSWER = "[null,null]";

/** What people enter. Everything else in these rows is worked out from it, and so are the results of formulas. */
const ENTERED: Readonly<Record<string, readonly string[]>> = {
  Note: ["body", "flagged"],
  NoteAction: ["body"],
  File: ["itemResultId"],
  Person: ["firstName", "active"],
  ItemResult: [ANSWER],
};
/** Of `ItemResult`. */
export const IS_NO_FORMULA =
  "itemTemplateId NOT IN (SELECT id FROM ItemTemplate WHERE resultFormula IS NOT NULL)";

/** The answers that others have taken the place of. */
export const readHistory = (query: Query, itemId: string, table = "ItemResult"): readonly unknown[] =>
  query(
    `SELECT json_array(audit.resultText, audit.resultDouble) AS answer FROM ${table} item
      JOIN ItemAudit audit ON audit.listInstanceId = item.listInstanceId
        AND audit.itemTemplateId = item.itemTemplateId WHERE item.id = ?`,
    itemId,
  ).map(({ answer }) => answer);

interface Entry {
  readonly value: unknown;
  /** When an answer was given. */
  readonly time: unknown;
}

/** Remembers what was entered on which device. */
export class Edits {
  private readonly written = new Map<string, Map<string, unknown>>();
  /** Also what was entered over later. */
  private readonly everWritten = new Map<string, unknown[]>();

  constructor(private readonly world: World) {}

  /** Notes which columns an action has changed on its device. One that failed may have changed them all the same. */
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
        // Whoever gives the same answer as before has given it again.
        if (entry.value !== (old?.value ?? null) || entry.time !== (old?.time ?? null))
          this.note(tablet, key, entry.value);
      }
    }
  }

  /** What is lost: a value that only one device has entered, or one that nobody has. */
  findLost(query: Query): readonly string[] {
    return [...this.written].flatMap(([key, writers]) => {
      const [table = "", id = "", column = ""] = key.split("/");
      const [value] = query(`SELECT ${column} AS value FROM ${table} WHERE id = ?`, id).map(
        (row) => row.value,
      );
      const latest = [...writers.values()];
      if (latest.includes(value)) return [];
      // An earlier answer was submitted before the latest ones arrived.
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
      const [time, condition] = table === "ItemResult" ? ["completionTime", IS_NO_FORMULA] : ["NULL", "1"];
      const sql = `SELECT id, ${columns.join(", ")}, ${time} AS time FROM ${table} WHERE ${condition}`;
      for (const row of await this.world.read(tablet, sql))
        for (const column of columns)
          entries.set(`${table}/${String(row.id)}/${column}`, { value: row[column], time: row.time });
    }
    return entries;
  }
}
