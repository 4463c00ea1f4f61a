/*
 * Gives tests a migrated SQLite database with one person in it, and short ways to fill it and read
 * it back. A test opens the location first, then adds a template, creates a list from it and
 * answers its items; leaving closes the connections and removes the file. All of this goes through
 * the one current database of `dbManager`, so nothing here works before the location is open. Rows
 * are found by name, since ids are derived from names. The set-up steps empty `DirtyEvent` when
 * they are done, so a test sees only the marks that came after them.
 */
import { setContextInfo } from "../core/context";
import { toGlobalId } from "../core/globalId";
import { dbManager, type EntityName, insertRows, migrateUp, type RowOf, type SqlRow } from "../database";
import { entities, ItemType } from "../database/entities";
import { sqlite } from "../platform/sqlite";
import type { ChangeContext, ItemResultChange } from "./answers/types";
import { updateItemResults } from "./answers/updateItemResults";
import { ListInstance } from "./ListInstance";
import { OPERATOR_TYPES_RAW } from "./operators";

/** Ids as they really are: 32 hex digits, told apart by their start. */
export const idOf = (name: string): string =>
  Array.from(name, (letter) => letter.charCodeAt(0).toString(16))
    .join("")
    .padEnd(32, "0")
    .slice(0, 32);

/**
 * "ana" becomes 616e61 followed by 26 zeros. Only the first 16 plain letters of a name count, so
 * longer names must differ within those.
 */
export const PERSON = idOf("ana");
/**
 * These are raw ids, while `setContextInfo` below gets the person as a global id.
 */
export const context: ChangeContext = {
  personId: PERSON,
  locationId: idOf("loc"),
  companyId: idOf("co"),
  deviceId: idOf("dev"),
};

/**
 * Any column of the item can be given beside the name, and it then replaces the default that
 * `addTemplate` sets.
 */
export interface TestItem extends Partial<RowOf<(typeof entities)["ItemTemplate"]>> {
  /**
   * Source of the item's id and of its default text, so it must be unique among all templates of a
   * test.
   */
  readonly name: string;
  /** The item is shown only while these other items are answered so. */
  readonly shownWhen?: readonly {
    /**
     * The name of the other item, not its id.
     */
    readonly item: string;
    /**
     * `EQUAL_TO` when left out.
     */
    readonly operator?: (typeof OPERATOR_TYPES_RAW)[number];
    readonly value: string | null;
  }[];
  /** By answer, for scored types. */
  readonly scores?: Readonly<Record<number, number>>;
}

export const { Checkmark, YesNo, ShortEntry, Text, SubList, Measurement, Photo, Formula } = ItemType;

/**
 * The tables must exist before the person is inserted, and the marks are cleared after that
 * insert, so that it doesn't show up in `marks`.
 */
export async function openLocation(file = `${idOf("loc")}.db`): Promise<void> {
  await dbManager.useDB(file);
  await migrateUp(dbManager.connections.write);
  await insert("Person", [{ id: PERSON, firstName: "Ana", lastName: "Ruiz" }]);
  await forgetMarks();
  setContextInfo({
    locationId: idOf("loc"),
    companyId: idOf("co"),
    personId: toGlobalId("Person", PERSON),
  });
}

export async function leaveLocation(): Promise<void> {
  // The name is taken before closing, so that the removal doesn't depend on what closing does to
  // `currentDB`.
  const file = dbManager.currentDB;
  await dbManager.closeAllConnections();
  if (file) await sqlite.remove(file);
}

export async function insert<N extends EntityName>(
  name: N,
  rows: readonly Partial<RowOf<(typeof entities)[N]>>[],
): Promise<void> {
  await dbManager.runWriteQuery(insertRows(entities[name], rows));
}

export const query = (
  sql: string,
  ...params: readonly (string | number | null)[]
): Promise<readonly SqlRow[]> => dbManager.runReadQuery(sql, params);

/**
 * The names of the marked tables, each once and in alphabetical order, so a test can compare them
 * with a fixed array.
 */
export const marks = async (): Promise<readonly string[]> =>
  (await query("SELECT DISTINCT tableName FROM DirtyEvent ORDER BY tableName")).map(({ tableName }) =>
    String(tableName),
  );
export const forgetMarks = () => dbManager.runWriteQuery("DELETE FROM DirtyEvent");

/** A template as it comes from the server. Items are found by their names. */
export async function addTemplate(
  name: string,
  items: readonly TestItem[],
  more: Partial<RowOf<(typeof entities)["ListTemplate"]>> = {},
): Promise<string> {
  const id = idOf(name);
  await insert("ListTemplate", [
    { id, title: name, listType: "TASK", hideComplete: 0, useForScoring: 0, ...more },
  ]);
  // `scores` and `shownWhen` are taken out because they go to tables of their own. The position in
  // the array becomes `sortOrder`, and `columns` comes last so that it wins over the defaults.
  await insert(
    "ItemTemplate",
    items.map(({ name: item, scores: _scores, shownWhen: _shown, ...columns }, sortOrder) => ({
      id: idOf(item),
      parentId: idOf(item),
      listId: id,
      text: item,
      required: 1,
      sortOrder,
      ...columns,
    })),
  );
  await insert(
    "AdHocItemTemplate",
    items.map((item, sortOrder) => ({
      itemTemplateId: idOf(item.name),
      listTemplateId: id,
      sortOrder,
      active: 1,
    })),
  );
  // Object keys are strings, so the answer is turned back into a number: `{ 0: 5, 1: 10 }` gives
  // two rows, with score 5 for answer 0 and score 10 for answer 1.
  await insert(
    "ItemScore",
    items.flatMap(({ name: item, scores = {} }) =>
      Object.entries(scores).map(([answer, score]) => ({
        itemTemplateId: idOf(item),
        resultDouble: Number(answer),
        score,
      })),
    ),
  );
  // The operator is stored as its position in `OPERATOR_TYPES_RAW`. The index stands at the start
  // of the id's name, where the cut to 32 digits can't remove it, so several conditions of one
  // item keep different ids.
  await insert(
    "ItemTemplateConditionalDisplay",
    items.flatMap(({ name: item, shownWhen = [] }) =>
      shownWhen.map(({ item: trigger, operator = "EQUAL_TO", value }, at) => ({
        id: idOf(`${at}${item}`),
        displayItemTemplateParentId: idOf(item),
        conditionalItemTemplateParentId: idOf(trigger),
        operator: OPERATOR_TYPES_RAW.indexOf(operator),
        value,
      })),
    ),
  );
  await forgetMarks();
  return id;
}

export async function createList(listTemplateId: string, more: object = {}): Promise<string> {
  const batch = await ListInstance.createWithChildren({ listTemplateId, ...more });
  await dbManager.runWriteQuery(batch);
  return batch.id;
}

/** The newest result of the item with that name. */
export async function itemNamed(name: string): Promise<SqlRow> {
  // When several lists were made from one template, the highest rowid picks the result inserted
  // last.
  const [item] = await query(
    "SELECT * FROM ItemResult WHERE itemTemplateId = ? ORDER BY rowid DESC LIMIT 1",
    idOf(name),
  );
  if (!item) throw new Error(`No item ${name}`);
  return item;
}

export async function answer(
  name: string,
  change: Omit<ItemResultChange, "itemResultId">,
  by: ChangeContext = context,
) {
  // The row holds a raw id, but the change names its result by a global id.
  const { id } = await itemNamed(name);
  const itemResultId = toGlobalId("ItemResult", String(id));
  return updateItemResults({ itemResults: [{ itemResultId, ...change }] }, by, dbManager.connections.write);
}

export async function list(id: string): Promise<SqlRow> {
  const [row] = await query("SELECT * FROM ListInstance WHERE id = ?", id);
  if (!row) throw new Error(`No list ${id}`);
  return row;
}
