/*
 * Checks rules across all declared tables that the types can't enforce: unique names, keys, sync
 * columns and a place in the upload order. The tests gather offending names into a list and
 * compare that, so a failure shows which tables are at fault.
 */
import { expect, test } from "vitest";
import { entities, findEntity, tablesGoingUp, type Entity } from "./index";
import { UPLOAD_ORDER } from "./uploadOrder";

const tables = Object.values<Entity>(entities);

/**
 * Gives each repeat after the first: ["a", "b", "a"] gives ["a"].
 */
const twice = (names: readonly string[]) => names.filter((name, place) => names.indexOf(name) !== place);

test("every table is declared once, under its own name", () => {
  expect(tables.map(({ name }) => name)).toEqual(Object.keys(entities));
  expect(twice(tables.map(({ tableName }) => tableName))).toEqual([]);
});

test("every table has what storing and synchronising its rows needs", () => {
  const faults = tables.flatMap(({ name, columns, primaryKeys, syncUp, syncDown }) => [
    ...(primaryKeys.length > 0 ? [] : [`${name} has no key`]),
    ...((syncUp || syncDown) && !columns.some((column) => column.name === "syncedTime")
      ? [`${name} has no syncedTime`]
      : []),
    // In a numeric column, an id of digits alone would become a number.
    ...columns
      .filter((column) => /^id$|Id$/.test(column.name) && column.type !== "text" && !column.autoIncrement)
      .map((column) => `${name}.${column.name} is no text`),
  ]);
  expect(faults).toEqual([]);
});

test("index names, which all tables of a database share, are given once", () => {
  // SQLite keeps index names per database, not per table, so two tables can't share one.
  expect(twice(tables.flatMap((entity) => entity.indexes.map((index) => index.name)))).toEqual([]);
});

test("every table that goes up has its place in the order, which names no table that doesn't exist", () => {
  const forgotten = tablesGoingUp.filter((name) => !UPLOAD_ORDER.includes(name));
  expect(forgotten, "uploadOrder.ts must name them").toEqual([]);
  // findEntity() also accepts entity names, so comparing `tableName` rejects those. The two names
  // listed are the only accepted exceptions.
  expect(UPLOAD_ORDER.filter((name) => findEntity(name)?.tableName !== name)).toEqual([
    "NumericLogItem",
    "Address",
  ]);
});
