/*
 * Builds a database with known content: 20 lists of one template with 500 items each, so 10,000
 * results. Ids are computed from a kind and a number, which lets rows of different tables refer to
 * each other without a lookup. `openChecklists` starts from a new file, migrates it and writes
 * table after table through `write`. The caller has to await `close`, which also removes the file.
 */
import { type Connection, dbManager, migrateUp } from "../app/database";
import { entities, type Entity, type EntityName, ItemType } from "../app/database/entities";
import { quoteName, quoteNames } from "../app/database/sql";
import { sqlite } from "../app/platform/sqlite";

const FILE = `${"c".repeat(32)}.db`;
const NOW = 1_900_000_000;

/**
 * Puts the number in hex behind the kind and pads to 32 digits: kind "a" and 39 end in "a27" after
 * 29 zeros. Characters that are no hex digits become zeros.
 */
export const idOf = (kind: string, at: number): string =>
  `${kind}${at.toString(16)}`.padStart(32, "0").replaceAll(/[^\da-f]/g, "0");

const { Checkmark, YesNo, Measurement, MultipleChoice, ShortEntry } = ItemType;
/**
 * Item `at` takes type `at % 5`, so 2, 7, 12 and so on are multiple choice, and only those get an
 * option set. Item 57 gets set 7.
 */
const TYPES = [Checkmark, YesNo, MultipleChoice, Measurement, ShortEntry];
/**
 * Has to stay four long, as `at & 3` picks the text and `at >> 2` the set: option 7 is "Not used
 * today" in set 1.
 */
const OPTIONS = ["Good", "Fair", "Poor", "Not used today"];

/**
 * The id of the measured checklist. It has 500 items, half of them answered, and is one of 20 lists of the same
 * template.
 */
export const CHECKLIST = idOf("1", 0);
const LISTS = 20;
/**
 * Result 501 belongs to list 1 and item 1, and as an odd one it is answered, by person 21. As 500
 * is even, the odd items are the answered ones in each list.
 */
const ITEMS = 500;

async function write(connection: Connection, name: EntityName, rows: readonly object[]): Promise<void> {
  const entity: Entity = entities[name];
  const names = entity.columns.map((column) => column.name);
  // One placeholder for each column, in the order in which the values are laid out below.
  const sql = `INSERT INTO ${quoteName(entity.tableName)} (${quoteNames(names)}) VALUES (${names.map(() => "?").join()})`;
  const full = rows.map((row) => entity.create(row as never) as Record<string, never>);
  // A column that `create` leaves undefined is written as null, so each placeholder has a value.
  await connection.writeRows(
    [{ sql, rows: full.map((row) => names.map((column) => row[column] ?? null)) }],
    "NORMAL",
  );
}

const times = <T>(count: number, make: (at: number) => T): readonly T[] =>
  Array.from({ length: count }, (_, at) => make(at));

/** Opens a location's database with the checklists, for the application's own readers. */
export async function openChecklists(): Promise<{ readonly close: () => Promise<void> }> {
  // A file left by an interrupted run would already hold the same ids.
  if (await sqlite.exists(FILE)) await sqlite.remove(FILE);
  await dbManager.useDB(FILE);
  const connection = dbManager.connections.write;
  await migrateUp(connection);
  // The order of the keys is the order of writing: rows come after those they refer to, so results
  // are last.
  const rows: Partial<Record<EntityName, readonly object[]>> = {
    Person: times(40, (at) => ({ id: idOf("a", at), firstName: `First ${at}`, lastName: `Last ${at}` })),
    ListTemplate: [{ id: idOf("2", 0), title: "Opening", shareAll: 1 }],
    ItemOptionSet: times(50, (at) => ({ id: idOf("c", at), name: `Answers ${at}` })),
    ItemOption: times(200, (at) => ({
      id: idOf("b", at),
      itemOptionSetId: idOf("c", at >> 2),
      value: OPTIONS[at & 3],
      sortOrder: at & 3,
    })),
    ItemTemplate: times(ITEMS, (at) => ({
      id: idOf("d", at),
      parentId: idOf("d", at),
      listId: idOf("2", 0),
      type: TYPES[at % TYPES.length],
      text: `Is number ${at} clean, dry and where it belongs?`,
      required: at & 1,
      sortOrder: at,
      itemOptionSetId: TYPES[at % TYPES.length] === MultipleChoice ? idOf("c", at % 50) : null,
    })),
    ListInstance: times(LISTS, (at) => ({
      id: idOf("1", at),
      listId: idOf("2", 0),
      instanceTitle: `Opening ${at}`,
      isTopLevel: 1,
      displayTime: NOW,
    })),
    ItemResult: times(LISTS * ITEMS, (at) => ({
      id: idOf("e", at),
      listInstanceId: idOf("1", Math.floor(at / ITEMS)),
      itemTemplateId: idOf("d", at % ITEMS),
      sortOrder: at % ITEMS,
      isDisplayed: 1,
      swept: 0,
      ...(at & 1 && { completionTime: NOW + at, resultDouble: 1, personId: idOf("a", at % 40) }),
    })),
  };
  for (const [name, list] of Object.entries(rows)) await write(connection, name as EntityName, list);
  return {
    async close() {
      // The connections have to let go of the file before it is removed.
      await dbManager.closeAllConnections();
      await sqlite.remove(FILE);
    },
  };
}
