import type { SqlStatement } from "../../platform/sqlite";
import { entities, findEntity } from "../entities";
import type { Entity } from "../entities/declare";
import { quoteName } from "../sql";
import { type Change, changeSql, create, type ListedMigration } from "./changes";
import { firstMigrations } from "./first";
import { firstIndexes, firstTables } from "./firstTables";
import { laterMigrations } from "./later";

export interface Migration {
  readonly up: () => readonly SqlStatement[];
  readonly resyncTables: readonly string[];
  /** New columns of these tables. */
  readonly added?: readonly Extract<Change, { kind: "add" }>[];
}

export const FIRST_MIGRATION = "migration1565822800078";
const INDEXES = "migration1654123600078";

/** Separates at line ends only, since a definition can contain commas: "PRIMARY KEY (a, b)". */
const BETWEEN_DEFINITIONS = /,\s+(?![^(]*\))/;

const firstTableList = Object.entries(firstTables).map(([table, columns]) => ({
  table,
  definitions: columns.trim().split(BETWEEN_DEFINITIONS),
}));

/** Creates the tables as the first migration left them. The migrations after it add the rest. */
function createBaseTables(): readonly SqlStatement[] {
  const changes = Object.values(firstMigrations).flatMap((migration) => migration.changes);
  return firstTableList.flatMap(({ table, definitions }): SqlStatement[] => {
    const following = changes.filter((change) => change.table === table);
    const [next] = following;
    if (next?.kind === "create" || (next?.kind === "drop" && next.ifExists)) return [];
    const added = following.map((change) => (change.kind === "add" ? change.column : undefined));
    const base = definitions.filter((definition) => !added.includes(definition.split(" ", 1)[0]));
    return [[changeSql(create(table, base))]];
  });
}

const createFirstIndexes = (): readonly SqlStatement[] =>
  Object.entries(firstIndexes).map(([name, covered]) => [
    `CREATE INDEX IF NOT EXISTS ${quoteName(name)} ON ${covered}`,
  ]);

const toMigrations = (listed: Readonly<Record<string, ListedMigration>>) =>
  Object.fromEntries(
    Object.entries(listed).map(([name, { changes, resyncTables }]): [string, Migration] => [
      name,
      {
        up: () => changes.map((change) => [changeSql(change)]),
        resyncTables,
        added: changes.flatMap((change) =>
          change.kind === "add" && resyncTables.includes(change.table) ? change : [],
        ),
      },
    ]),
  );

function addsWhatComesDown(change: Change): boolean {
  const entity = findEntity(change.table);
  if (!entity?.syncDown) return false;
  if (change.kind !== "add") return change.kind === "create";
  return entity.columns.some(({ name, syncDown }) => name === change.column && syncDown);
}

/** The tables to download again: the server has long had values for the new columns and tables. */
export const findResyncTables = (changes: readonly Change[]): readonly string[] => [
  ...new Set(changes.filter(addsWhatComesDown).map(({ table }) => table)),
];

const listedLater = Object.fromEntries(
  Object.entries(laterMigrations).map(([name, listed]) => [
    name,
    "changes" in listed ? listed : { changes: listed, resyncTables: findResyncTables(listed) },
  ]),
);

export const migrations: Readonly<Record<string, Migration>> = {
  [FIRST_MIGRATION]: {
    up: createBaseTables,
    resyncTables: Object.values<Entity>(entities)
      .filter(({ syncDown }) => syncDown)
      .map(({ tableName }) => tableName),
  },
  ...toMigrations(firstMigrations),
  [INDEXES]: { up: createFirstIndexes, resyncTables: [] },
  ...toMigrations(listedLater),
};

/**
 * Creates the result of the first migrations in one step, for a new database. Applying them all takes ten times as
 * long.
 */
export const createFirstTables = (): readonly SqlStatement[] => [
  ...firstTableList.map(({ table, definitions }): SqlStatement => [changeSql(create(table, definitions))]),
  ...createFirstIndexes(),
];

/** Whether `createFirstTables` includes the migration. */
export const isFirst = (name: string): boolean => name === FIRST_MIGRATION || name in firstMigrations;
