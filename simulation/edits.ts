import { isCarriedMarkSql } from "../app/listEngine/itemsBelow";
import type { Tablet, World } from "./world";

export type Query = (sql: string, ...ids: readonly string[]) => readonly Readonly<Record<string, unknown>>[];

/** Names an entry by its number. It is one word, since a number that stands alone in a log could be somebody's PIN. */
export const nameEntry = (count: number): string => `entry-${count}`;

/** An answer with its choices as one value, since people enter them together. `item` names the row in the SQL. */
export const answerOf = (item: string, chosen = "ItemResultValue", owner = "itemResultId"): string =>
  `json_array(${item}.resultText, ${item}.resultDouble, nullif(${item}.isMarkedNA, 0),
    (SELECT group_concat(id) FROM (SELECT id FROM ItemOption WHERE id IN
      (SELECT resultId FROM ${chosen} WHERE ${owner} = ${item}.id AND active = 1) ORDER BY id)))`;
export const NO_ANSWER = "[null,null,null,null]";
const NOT_APPLICABLE = "[null,null,1,null]";
/** Stands for the answer among the columns that people fill in. */
const ANSWER = "answer";
const valueOf = (table: string, column: string): string => (column === ANSWER ? answerOf(table) : column);

/** The columns that people fill in, by table. The application works out all others, and the results of formulas. */
const ENTERED: Readonly<Record<string, readonly string[]>> = {
  Note: ["body", "flagged"],
  NoteAction: ["body"],
  File: ["itemResultId"],
  Person: ["firstName", "active"],
  ItemResult: [ANSWER],
  WorkOrderInstanceProperty: [ANSWER],
};
/** Condition for rows of `ItemResult`: formulas and items that are answered from flags aren't entered by people. */
export const IS_ENTERED = `itemTemplateId NOT IN (SELECT id FROM ItemTemplate
  WHERE resultFormula IS NOT NULL OR itemTemplateAutoCompleteConditionId IS NOT NULL)`;

/** Reads items of open lists that are not applicable because the section above isn't. */
const READ_MARKED = `SELECT item.id FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
  WHERE ${isCarriedMarkSql("item")} AND coalesce(item.swept, 0) = 0 AND list.completionTime IS NULL`;

/** Whoever gives another answer this soon only corrects a tap. Nobody misses the first one. */
const SECONDS_TO_CORRECT = 30;

/** Reads the earlier answers to an item, which later ones have replaced. */
export const readHistory = (query: Query, itemId: string, table = "ItemResult"): readonly unknown[] =>
  query(
    `SELECT ${answerOf("entry", "ItemAuditValue", "itemAuditId")} AS answer FROM ItemAudit entry
      WHERE (listInstanceId, itemTemplateId) = (SELECT listInstanceId, itemTemplateId FROM ${table} WHERE id = ?)`,
    itemId,
  ).map(({ answer }) => answer);

/** What stands in a column. For everything that is no answer, there is only the value. */
interface Entry {
  readonly value: unknown;
  /** When the answer was given, and by whom. */
  readonly time?: unknown;
  readonly personId?: unknown;
  /** Who has changed the answer last, and when. */
  readonly saverId?: unknown;
  readonly updateTime?: unknown;
  /** False if the answer was there from the start, or came from a section above: nobody would miss it. */
  readonly isGiven?: boolean;
}

interface Edit extends Entry {
  readonly tablet: string;
  readonly isGiven: boolean;
  isMissed: boolean;
}

const isEmpty = (answer: unknown): boolean => answer === NO_ANSWER || answer === NOT_APPLICABLE;

export const corrects = ({ saverId, updateTime }: Entry, old: Entry): boolean =>
  saverId === old.personId && Number(updateTime) - Number(old.updateTime) <= SECONDS_TO_CORRECT;

/** Whether somebody has corrected this very answer, and not an equal one of somebody else. */
const isSame = (edit: Edit, { value, time, personId }: Entry): boolean =>
  edit.value === value && edit.time === time && edit.personId === personId;

const SECONDS_TO_WALK = 5;
/** Nobody can be at two tablets at once, so there it doesn't matter what becomes of the answers. */
const isAtTwoTablets = ({ tablet, time, personId }: Edit, edits: readonly Edit[]): boolean =>
  edits.some(
    (other) =>
      other.tablet !== tablet &&
      other.personId === personId &&
      Math.abs(Number(other.time) - Number(time)) < SECONDS_TO_WALK,
  );

const list = (edits: readonly Edit[]): string =>
  edits.map(({ tablet, value }) => `${tablet}: ${String(value)}`).join(", ");

/** Remembers what was entered on which device, to find what got lost. */
export class Edits {
  /** All values that each column has had, in their order. */
  private readonly all = new Map<string, Edit[]>();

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
        if (entry.value !== (old?.value ?? null) || (entry.time ?? null) !== (old?.time ?? null))
          this.note(tablet, key, entry, old);
      }
    }
  }

  /** Finds entries that got lost, and values that nobody has entered last. */
  findLost(query: Query): readonly string[] {
    return [...this.all].flatMap(([key, edits]) => {
      const [table = "", id = "", column = ""] = key.split("/");
      const [row] = query(`SELECT ${valueOf(table, column)} AS value FROM ${table} WHERE id = ?`, id);
      const latest = new Map(edits.map(({ tablet, value }) => [tablet, value]));
      const isLatest = [...latest.values()].includes(row?.value);
      if (column !== ANSWER)
        return isLatest ? [] : [`${key} is ${String(row?.value)}, entered were ${list(edits)}`];
      const history = readHistory(query, id, table);
      const kept = [row?.value, ...history];
      // An earlier answer may stand if its list was submitted before the latest answers arrived.
      const isKnown =
        isEmpty(row?.value) || edits.some((edit) => edit.value === row?.value || isAtTwoTablets(edit, edits));
      const lost = edits.filter(
        (edit) => edit.isMissed && !kept.includes(edit.value) && !isAtTwoTablets(edit, edits),
      );
      const isMarked = edits.some(({ value, isGiven }) => value === NOT_APPLICABLE && isGiven);
      return [
        ...(isKnown && lost.length === 0
          ? []
          : [`${key} is ${String(row?.value)}, and its history lacks ${list(lost)}`]),
        ...(history.includes(NOT_APPLICABLE) && !isMarked
          ? [`${key} was N/A, which nobody has entered`]
          : []),
      ];
    });
  }

  /** Finds answers that gave way to a mark on the section above, though nobody has cleared them. */
  findMarkedOver(query: Query): readonly string[] {
    return query(READ_MARKED).flatMap(({ id }) => {
      const edits = this.all.get(`ItemResult/${String(id)}/${ANSWER}`) ?? [];
      const first = edits.findIndex(({ isMissed }) => isMissed);
      const since = first < 0 ? [] : edits.slice(first);
      return since.length === 0 || since.some(({ value }) => value === NO_ANSWER)
        ? []
        : [`Item ${String(id)} is N/A with its section, entered were ${list(since)}`];
    });
  }

  /** Forgets what was entered on a tablet in this row, unless the server has it: nobody expects it any more. */
  giveUp(tablet: Tablet, rowId: string): void {
    for (const [key, edits] of this.all) {
      const [table = "", id = "", column = ""] = key.split("/");
      if (id !== rowId) continue;
      const sql = `SELECT ${valueOf(table, column)} AS value FROM ${table} WHERE id = ?`;
      const [row] = this.world.server.database().query(sql, id);
      const kept = edits.filter((edit) => edit.tablet !== tablet.name || edit.value === row?.value);
      this.all.set(key, kept);
    }
  }

  private note(tablet: Tablet, key: string, entry: Entry, old?: Entry): void {
    const edits = this.all.get(key) ?? [];
    this.all.set(key, edits);
    if (old && corrects(entry, old)) for (const edit of edits) if (isSame(edit, old)) edit.isMissed = false;
    const { value, isGiven = true } = entry;
    edits.push({ ...entry, tablet: tablet.name, isGiven, isMissed: isGiven && !isEmpty(value) });
  }

  private async read(tablet: Tablet): Promise<ReadonlyMap<string, Entry>> {
    const entries = new Map<string, Entry>();
    for (const [table, columns] of Object.entries(ENTERED)) {
      const isAnswered = columns.includes(ANSWER);
      const more = isAnswered
        ? `, completionTime AS time, personId, saverId, updateTime,
            coalesce(systemRecorded, 0) = 0 AND NOT ${isCarriedMarkSql(table)} AS isGiven FROM ${table} WHERE ${IS_ENTERED}`
        : ` FROM ${table}`;
      const rows = await this.world.read(
        tablet,
        `SELECT id, ${columns.map((column) => `${valueOf(table, column)} AS ${column}`).join(", ")}${more}`,
      );
      for (const { id, isGiven, ...row } of rows)
        for (const column of columns)
          entries.set(`${table}/${String(id)}/${column}`, {
            ...row,
            value: row[column],
            isGiven: isGiven !== 0,
          });
    }
    return entries;
  }
}
