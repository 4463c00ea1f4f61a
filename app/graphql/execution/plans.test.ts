/*
 * Checks the compiled queries against the plain resolver and against what the engine says of its
 * own work. The first suite runs over random rows and over the demo location, and compares the two
 * answers to generated operations. Most tests after it compile a query with start and look at its
 * EXPLAIN output or its tables instead of its answer. All share one dbManager, and those after the
 * test of column kinds use the empty database that it opens, so it has to run before them.
 */
import { getNamedType, isEnumType, isObjectType } from "graphql";
import { afterAll, beforeAll, describe, expect, test } from "vitest";
import { executeLocal } from ".";
import { LocationDatabase } from "../../../server/data/locationDatabase";
import { runDemo } from "../../../server/demo";
import { places } from "../../../server/demo/content/places";
import { locationIdOf } from "../../../server/demo/location";
import { setContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";
import { dbManager, migrateUp, type PlainValue } from "../../database";
import { entities } from "../../database/entities";
import type { Column, Entity } from "../../database/entities/declare";
import { quoteName, quoteNames } from "../../database/sql";
import { createChance } from "../../platform/random/chance";
import { driveClock } from "../../testing/clock";
import { rootFields } from "../fields";
import { typeMappings } from "../types";
import { executePlainly } from "./executePlainly.node";
import { onServer } from "./mapping";
import { parseOperation } from "./operation";
import { compileQuery, type FieldRun } from "./plan";
import { rootOperation, selection, wholeSelection } from "./randomOperations.node";
import { getSchema } from "./schema";
import { rowsOf } from "./selection";
import { raw } from "./sql";

/**
 * In seconds, like the times in the rows. The clock and the demo take milliseconds, hence the
 * factor of 1000.
 */
const NOW = 1_900_000_000;
driveClock(NOW * 1000);

const tables = Object.values<Entity>(entities).filter(
  ({ name, options }) => !options.temporary && !["Migration", "DirtyEvent"].includes(name),
);

async function openEmpty(file: string): Promise<void> {
  await dbManager.useDB(file);
  await migrateUp(dbManager.connections.write);
}

/**
 * The values of a row must follow the order of entity.columns, from which both names and
 * placeholders are made: three columns give VALUES (?,?,?).
 */
const write = (entity: Entity, rows: readonly (readonly PlainValue[])[]) => {
  const names = entity.columns.map(({ name }) => name);
  const sql = `INSERT INTO ${quoteName(entity.tableName)} (${quoteNames(names)}) VALUES (${names.map(() => "?").join()})`;
  return dbManager.connections.write.writeRows([{ sql, rows }], "NORMAL");
};

/** What the columns hold that an enumeration gives names to. */
const storedValues = new Map<string, readonly PlainValue[]>();
// Keeps the internal values of an enumeration, which the columns hold, and not the names that
// requests use. A field that the mapping gives no column counts as a column of its own name.
for (const [typeName, { table, fields }] of Object.entries(typeMappings)) {
  const type = getSchema().getType(typeName);
  for (const field of isObjectType(type) ? Object.values(type.getFields()) : []) {
    const source = fields[field.name];
    const leaf = getNamedType(field.type);
    const column = source?.kind === "column" ? source.column : field.name;
    if (isEnumType(leaf))
      storedValues.set(
        `${table}.${column}`,
        leaf.getValues().map(({ value }) => value as PlainValue),
      );
  }
}

const nodeTypes = Object.keys(typeMappings).filter((name) => {
  const type = getSchema().getType(name);
  return isObjectType(type) && type.getInterfaces().length > 0;
});

/** Sorts lists that have no order of their own, since the engine gives them in any. */
const sorted = (value: unknown): unknown => {
  // Inner lists are sorted first, so that the JSON texts compared here do not depend on their
  // order. Both answers go through this, so compare looks at what a list holds and not at its
  // order.
  if (Array.isArray(value))
    return value.map(sorted).sort((a, b) => (JSON.stringify(a) < JSON.stringify(b) ? -1 : 1));
  if (value === null || typeof value !== "object") return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, sorted(inner)]));
};

describe.each([
  ["random rows", 5],
  ["the demo location", 2],
])("over %s", (data, levels) => {
  const chance = createChance(7);
  const { happens, pick } = chance;
  // Six ids of 32 equal digits each, from ones to sixes. The demo puts ids of its own rows in
  // their place, hence let.
  let ids = Array.from({ length: 6 }, (_, at) => String(at + 1).repeat(32));
  const context = { personId: ids[0] ?? null, deviceId: ids[1] ?? null, locationId: ids[2] ?? null };

  const randomValue = (table: string, { name, type, isPrimary, nullable }: Column, at: number) => {
    const stored = storedValues.get(`${table}.${name}`);
    // The row at a position takes the id at that position, which gives the tables the same ids
    // without repeating one within a table. A key column with an enumeration goes on to draw from
    // its stored values instead.
    if (isPrimary && !stored) return name === "languageId" ? pick(["en", "a"]) : (ids[at] ?? null);
    if (nullable && happens(0.2)) return null;
    if (stored) return pick(stored);
    if (name.endsWith("Id")) return pick(ids);
    if (name === "active" || name === "shareAll") return happens(0.8) ? 1 : 0;
    if (type === "text") return pick(["Fridge", "a grill", "Über", ""]);
    // A minute and 25 hours (90,000 / 3600) to each side of NOW, so that conditions on time meet
    // rows just past, just ahead and more than a day away.
    if (/Time$|^clock|deadline/.test(name)) return NOW + pick([-90_000, -60, 60, 90_000]);
    return type === "real" ? pick([0, 0.5, 36.6, -4]) : pick([0, 1, 2]);
  };

  beforeAll(async () => {
    setContextInfo({ locationId: context.locationId });
    await openEmpty(`${(data === "random rows" ? "a" : "d").repeat(32)}.db`);
    if (data === "random rows") {
      // Few ids, shared by all tables: then nearly every reference leads somewhere.
      for (const entity of tables)
        await write(
          entity,
          ids.map((_, at) => entity.columns.map((column) => randomValue(entity.tableName, column, at))),
        );
      return;
    }
    // The demo fills a server database in memory, and the tables marked syncDown are copied from
    // there. A column that the server's row lacks becomes null.
    const location = locationIdOf(places[0]?.name ?? "");
    const server = new LocationDatabase(":memory:", () => NOW * 1000);
    runDemo(location, server, () => NOW * 1000)();
    for (const entity of tables.filter(({ syncDown }) => syncDown)) {
      const rows = server.query(`SELECT * FROM ${quoteName(entity.tableName)}`);
      await write(
        entity,
        rows.map((row) => entity.columns.map(({ name }) => row[name] ?? null)),
      );
    }
    server.close();
    const people = await dbManager.runReadQuery("SELECT id FROM Person UNION SELECT id FROM ListTemplate");
    ids = people.map(({ id }) => String(id));
    // compare hands on this same object, so both executors see the change. The update of notes
    // below reads it too and has to come after.
    context.personId = ids[0] ?? null;
  });
  // The person has written half of the notes, and may see those.
  beforeAll(() =>
    dbManager.runWriteQuery("UPDATE Note SET authorId = ? WHERE rowid % 2 = 0", [context.personId]),
  );
  afterAll(() => dbManager.closeAllConnections());

  /** Gives nothing when the person may not read what was asked for. */
  async function compare(text: string) {
    const answer = await executeLocal({ text, context });
    const plain = await executePlainly(text, {}, context);
    // When the compiled side refuses, the plain one must refuse as well, and there is no data to
    // compare.
    if (answer.errors?.[0]?.message === "UNAUTHORIZED") {
      expect(plain.errors?.[0]?.message, text).toBe("UNAUTHORIZED");
      return undefined;
    }
    expect(answer.errors, text).toBeUndefined();
    expect(plain.errors, text).toBeUndefined();
    expect(sorted(answer.data), text).toEqual(sorted(JSON.parse(JSON.stringify(plain.data))));
    return answer.data;
  }

  test.each(Object.keys(rootFields))("%s answers as the plain resolver does", async (name) => {
    // chance moves on with each draw, so the rounds need not ask the same. The text serves as the
    // message and shows which operation failed.
    for (let round = 0; round < 12; round++)
      await compare(rootOperation({ chance, ids, now: NOW, levels }, name));
  });

  test.each(nodeTypes)("a %s found by its id is what the plain resolver finds", async (name) => {
    const type = getSchema().getType(name);
    if (!isObjectType(type)) throw new Error(`${name} is no object type`);
    const ask = async (id: unknown, selected: string) =>
      compare(`{ node(id: "${toGlobalId(name, String(id))}") { ... on ${name} ${selected} } }`);
    const stored = await dbManager.runReadQuery(`SELECT id FROM ${rowsOf(name, raw("t"))} ORDER BY id`);
    let open: unknown;
    // Stops asking at the first row that the person may read. For others ask can give undefined,
    // or an answer whose node is null.
    for (const { id } of stored) if (!open && (await ask(id, wholeSelection(type)))?.node) open = id;
    expect(Boolean(open), "one of the rows is found").toBe(stored.length > 0);
    // One id that leads to a record, if there is any, and one drawn at random that may lead
    // nowhere.
    for (const id of [open ?? "none", pick(ids)])
      for (let round = 0; round < 3; round++)
        await ask(id, selection({ chance, ids, now: NOW, levels }, type));
  });
});

/**
 * The declared column types that may stand behind each scalar. SQLite keeps truth values as
 * integers, so Boolean expects int.
 */
const scalarKinds: Readonly<Record<string, readonly string[]>> = {
  String: ["text"],
  ID: ["text"],
  Int: ["int"],
  Float: ["int", "real"],
  Boolean: ["int"],
};

test("every field reads a column of its own kind", async () => {
  await openEmpty(`${"e".repeat(32)}.db`);
  for (const [typeName, { fields }] of Object.entries(typeMappings)) {
    const type = getSchema().getType(typeName);
    if (!isObjectType(type)) throw new Error(`${typeName} has no place in the schema`);
    const view = quoteName(`rows of ${typeName}`);
    await dbManager.runWriteQuery(`CREATE TEMP VIEW ${view} AS SELECT * FROM ${rowsOf(typeName, raw("t"))}`);
    const columns = await dbManager.runReadQuery(`PRAGMA table_info(${view})`);
    for (const name of Object.keys(fields))
      expect.soft(type.getFields()[name], `${typeName}.${name}`).toBeDefined();
    for (const field of Object.values(type.getFields())) {
      const leaf = getNamedType(field.type);
      const source = fields[field.name];
      // Relations and expressions have no column to check. A field that the mapping leaves out is
      // read by its own name, so a column of that name must exist.
      if (isObjectType(leaf) || (source && source.kind !== "column")) continue;
      const column = columns.find(({ name }) => name === (source?.column ?? field.name));
      expect.soft(column, `${typeName}.${field.name}`).toBeDefined();
      // A column without a type is a computed one.
      if (column?.type && !isEnumType(leaf) && !source?.read)
        expect
          .soft(scalarKinds[leaf.name], `${typeName}.${field.name}`)
          .toContain(String(column.type).toLowerCase());
    }
  }
});

/**
 * Plans just the first field of the text, with no variables. A field that failed to compile
 * carries an error in place of start, and the test ends here.
 */
function start(text: string): FieldRun {
  const variables = { coerced: {}, sources: {} };
  const [plan] = compileQuery(parseOperation(text), variables);
  if (!plan || "error" in plan) throw new Error(`There is no plan for ${text}`);
  const context = { personId: "1", deviceId: "1", locationId: "1" };
  return plan.start({ variables, context });
}

/** The steps by which the engine finds an answer. */
async function explain(text: string): Promise<readonly string[]> {
  const [sql, values = []] = start(text).statement;
  // EXPLAIN QUERY PLAN describes the steps without running them, so the tables may be empty and
  // the ids need not exist.
  const steps = await dbManager.runReadQuery(`EXPLAIN QUERY PLAN ${sql}`, values);
  return steps.map(({ detail }) => String(detail));
}

// The device holds one location, so all links to people belong to it. Few items are scored.
const mayScan = ["Location.employees", "Person.points"];

test("every nested selection finds its rows by an index", async () => {
  for (const typeName of nodeTypes)
    for (const [name, source] of Object.entries(typeMappings[typeName]?.fields ?? {})) {
      const { kind } = source;
      if (kind === "column" || source === onServer || mayScan.includes(`${typeName}.${name}`)) continue;
      // A relation needs a selection of its own, and __typename is the smallest; an expression is
      // asked for without one.
      const selected = `{ ${name} ${kind === "relation" ? "{ __typename }" : ""} }`;
      const steps = await explain(
        `{ node(id: "${toGlobalId(typeName, "1")}") { ... on ${typeName} ${selected} } }`,
      );
      const scans = steps.filter((step) => {
        // Matches a bare SCAN t. In SCAN t USING INDEX i the text goes on after the name, so such
        // a step does not count.
        const table = /^SCAN (\w+)$/.exec(step)?.[1];
        // Going through rows that an earlier step has found is called a scan too.
        return (
          table && !steps.some((other) => other === `CO-ROUTINE ${table}` || other === `MATERIALIZE ${table}`)
        );
      });
      expect.soft(scans, `${typeName}.${name}`).toEqual([]);
    }
});

test("a document finds its place among the thousands of its folder by an index", async () => {
  const folder = toGlobalId("InformationSubcategory", "1");
  const steps = await explain(
    `{ node(id: "${folder}") { ... on InformationSubcategory { files { __typename } } } }`,
  );
  // Both columns in the constraint show that the index narrows by folder and file at once. With
  // informationId alone, the engine would go through all entries of the folder.
  expect(steps).toContainEqual(expect.stringContaining("(informationId=? AND fileId=?)"));
});

test("a query names every table that the engine reads for it", async () => {
  const material = { chance: createChance(7), ids: ["1"], now: NOW, levels: 3 };
  for (const name of Object.keys(rootFields)) {
    const text = rootOperation(material, name);
    const { statement, tables: named } = start(text);
    const [sql, values = []] = statement;
    const steps = await dbManager.runReadQuery(`EXPLAIN ${sql}`, values);
    // OpenRead opens the tree whose root page is p2, in the database numbered p3, where 0 is the
    // main one. The schema table then leads from the page to a table, and from an index to the
    // table it belongs to.
    const places = steps.filter(({ opcode, p3 }) => opcode === "OpenRead" && p3 === 0).map(({ p2 }) => p2);
    const read = await dbManager.runReadQuery(
      "SELECT tbl_name AS name FROM sqlite_schema WHERE rootpage IN (SELECT value FROM json_each(?))",
      [JSON.stringify(places)],
    );
    // Without this, a query that reads nothing would pass unnoticed. The plan may name more tables
    // than the engine opens, but not fewer.
    expect(read.length, text).toBeGreaterThan(0);
    expect.soft(named, text).toEqual(expect.arrayContaining(read.map((table) => table.name)));
  }
});

test.each(["ALL", "MINE"])(
  "finding the lists of a person (%s) does not go through all items",
  async (mode) => {
    const steps = await explain(`{ listInstances(filter: { mode: ${mode} }) { id } }`);
    // None and two both fail. A step that uses a covering index is worded differently and is not
    // counted.
    expect(steps.filter((step) => step.startsWith("SEARCH result USING INDEX"))).toHaveLength(1);
  },
);
