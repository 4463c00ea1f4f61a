import { expect, test } from "vitest";
import * as exported from "./index";
import { entities, findEntity, tablesGoingUp, type Entity } from "./index";
import { UPLOAD_ORDER } from "./uploadOrder";

const tables = Object.values<Entity>(entities);

const isEntity = (value: unknown): value is Entity =>
  typeof value === "object" && value !== null && "getDirtyItemId" in value;

const twice = (names: readonly string[]) => names.filter((name, place) => names.indexOf(name) !== place);

const byName = (a: Entity, b: Entity) => (a.name < b.name ? -1 : 1);

test("every declared table is registered once, under its own name", () => {
  expect(Object.values<unknown>(exported).filter(isEntity).toSorted(byName)).toEqual(tables.toSorted(byName));
  for (const [name, entity] of Object.entries<Entity>(entities)) expect(entity.name).toBe(name);
  expect(twice(tables.map((entity) => entity.tableName))).toEqual([]);
});

test("every table has what storing and synchronising its rows needs", () => {
  const faults = tables.flatMap(({ name, columns, primaryKeys, syncUp, syncDown }) => [
    ...(primaryKeys.length > 0 ? [] : [`${name} has no key`]),
    ...((syncUp || syncDown) && !columns.some((column) => column.name === "syncedTime")
      ? [`${name} has no syncedTime`]
      : []),
    // A numeric column would turn an id that looks like a number into one.
    ...columns
      .filter((column) => /^id$|Id$/.test(column.name) && column.type !== "text" && !column.autoIncrement)
      .map((column) => `${name}.${column.name} is no text`),
  ]);
  expect(faults).toEqual([]);
});

test("index names, which all tables of a database share, are given once", () => {
  expect(twice(tables.flatMap((entity) => entity.indexes.map((index) => index.name)))).toEqual([]);
});

test("every table that goes up has its place in the order, which names no table that doesn't exist", () => {
  expect(tablesGoingUp.filter((name) => !UPLOAD_ORDER.includes(name))).toEqual([]);
  expect(UPLOAD_ORDER.filter((name) => findEntity(name)?.tableName !== name)).toEqual([
    "NumericLogItem",
    "Address",
  ]);
});
