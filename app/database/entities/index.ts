import type { Entity } from "./declare";
import * as declared from "./tables";

export type { Column, Entity, RowOf } from "./declare";
export * from "./tables";

type Declared = typeof declared;
type Entities = {
  readonly [Name in keyof Declared as Declared[Name] extends Entity ? Name : never]: Declared[Name];
};
export type EntityName = keyof Entities;

const isEntity = (value: unknown): value is Entity =>
  typeof value === "object" && value !== null && "tableName" in value;

/** All tables of a location database, by entity name. Synchronisation walks them in this order. */
export const entities = Object.fromEntries(
  Object.entries<unknown>(declared)
    .filter(([, value]) => isEntity(value))
    .sort(([one], [other]) => (one < other ? -1 : 1)),
) as unknown as Entities;

const tables = Object.values<Entity>(entities);
const byName = new Map<string, Entity>(
  tables.flatMap((entity) => [
    [entity.tableName, entity],
    [entity.name, entity],
  ]),
);

/** The tables whose changed rows the server gets. */
export const tablesGoingUp: readonly string[] = tables
  .filter(({ syncUp }) => syncUp)
  .map(({ tableName }) => tableName);

/** Finds a table by its entity's name or by its own: servers say "Person_Has_File", the code "PersonHasFile". */
export const findEntity = (name: string): Entity | undefined => byName.get(name);
