import type { SqlStatement } from "../../platform/sqlite";
import { entities } from "../entities";
import type { Entity } from "../entities/declare";
import { createBaseTables, createDeclaredIndexes } from "./baseSchema";
import { changeSql } from "./changes";
import { laterMigrations } from "./later";

export interface Migration {
  readonly up: () => readonly SqlStatement[];
  readonly resyncTables: readonly string[];
}

const entityList: readonly Entity[] = Object.values(entities);

export const FIRST_MIGRATION = "migration1565822800078";
const INDEXES = "migration1654123600078";

export const migrations: Readonly<Record<string, Migration>> = {
  [FIRST_MIGRATION]: {
    up: () =>
      createBaseTables(
        entityList,
        Object.values(laterMigrations).flatMap(({ changes }) => changes),
      ),
    resyncTables: entityList.filter((entity) => entity.syncDown).map((entity) => entity.tableName),
  },
  ...Object.fromEntries(
    Object.entries(laterMigrations).map(([name, { changes, resyncTables }]): [string, Migration] => [
      name,
      { up: () => changes.map((change) => [changeSql(change)]), resyncTables },
    ]),
  ),
  [INDEXES]: { up: () => createDeclaredIndexes(entityList), resyncTables: [] },
};

/** What all migrations together leave, in one step. Altering tables takes ten times as long. */
export const createCurrentTables = (): readonly SqlStatement[] => [
  ...createBaseTables(entityList, []),
  ...createDeclaredIndexes(entityList),
];
