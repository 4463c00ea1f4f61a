import type { Tablet, World } from "./world";

type Row = Readonly<Record<string, unknown>>;

/** What people enter. Everything else in these rows is worked out from it, and so are the results of formulas. */
const ENTERED: Readonly<Record<string, readonly string[]>> = {
  Note: ["body", "flagged"],
  NoteAction: ["body"],
  File: ["itemResultId"],
  ItemResult: ["resultText", "resultDouble"],
};
const FORMULAS = `SELECT item.id FROM ItemResult item JOIN ItemTemplate template
  ON template.id = item.itemTemplateId AND template.resultFormula IS NOT NULL`;

/** Remembers what was entered on which device. */
export class Edits {
  private readonly written = new Map<string, Map<string, unknown>>();
  readonly submittedLists = new Set<string>();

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
      for (const [key, value] of after)
        if (value !== (before.get(key) ?? null)) this.writersOf(key).set(tablet.name, value);
    }
  }

  /** What is lost: a value that only one device has entered, or one that nobody has. */
  findLost(read: (table: string, id: string) => Row | undefined): readonly string[] {
    return [...this.written].flatMap(([key, writers]) => {
      const [table = "", id = "", column = ""] = key.split("/");
      const value = read(table, id)?.[column];
      const entered = [...writers].map(([name, text]) => `${name}: ${String(text)}`).join(", ");
      return [...writers.values()].includes(value)
        ? []
        : [`${key} is ${String(value)}, entered were ${entered}`];
    });
  }

  private writersOf(key: string): Map<string, unknown> {
    const writers = this.written.get(key) ?? new Map<string, unknown>();
    this.written.set(key, writers);
    return writers;
  }

  private async read(tablet: Tablet): Promise<ReadonlyMap<string, unknown>> {
    const values = new Map<string, unknown>();
    for (const [table, columns] of Object.entries(ENTERED))
      for (const row of await this.world.read(
        tablet,
        `SELECT id, ${columns.join(", ")} FROM ${table} WHERE id NOT IN (${FORMULAS})`,
      ))
        for (const column of columns) values.set(`${table}/${String(row.id)}/${column}`, row[column]);
    return values;
  }
}
