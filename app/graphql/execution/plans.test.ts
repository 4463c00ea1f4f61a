import { getNamedType, type GraphQLObjectType, isEnumType, isObjectType } from "graphql";
import { afterAll, beforeAll, expect, test } from "vitest";
import { dbManager, migrateUp } from "../../database";
import { entities, findEntity } from "../../database/entities";
import type { Column, Entity } from "../../database/entities/declare";
import { rootFields } from "../fields";
import { typeMappings } from "../types";
import { executeLocal } from ".";
import { parseOperation } from "./operation";
import { executePlainly } from "./plainResolver";
import { compileQuery } from "./plan";
import { getSchema } from "./schema";

/** The same numbers for the same seed, so that a failure can be run again. */
function numbers(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
  const pick = <T>(list: readonly T[]): T => list[Math.floor(next() * list.length)] as T;
  return { next, pick };
}

// Few ids, shared by all tables: then nearly every reference leads somewhere.
const ids = Array.from({ length: 6 }, (_, at) => String(at + 1).repeat(32));
const context = { personId: ids[0] ?? "", deviceId: ids[1] ?? "", locationId: ids[2] ?? "" };

const { next, pick } = numbers(7);

/** What the columns behind the enumerations of the schema may hold. */
const codes = new Map<string, readonly string[]>();
for (const [typeName, { table, fields }] of Object.entries(typeMappings))
  for (const field of Object.values((getSchema().getType(typeName) as GraphQLObjectType).getFields())) {
    const leaf = getNamedType(field.type);
    const source = fields[field.name];
    if (isEnumType(leaf) && (!source || source.kind === "column"))
      codes.set(
        `${table}.${source?.column ?? field.name}`,
        leaf.getValues().map(({ value }) => value as string),
      );
  }

function randomValue(table: string, { name, type, isPrimary, nullable }: Column, at: number) {
  if (isPrimary) return name === "languageId" ? pick(["en", "de"]) : (ids[at] ?? null);
  if (nullable && next() < 0.2) return null;
  if (name.endsWith("Id")) return pick(ids);
  const known = codes.get(`${table}.${name}`);
  if (known) return pick(known);
  if (name === "active" || name === "shareAll") return next() < 0.8 ? 1 : 0;
  if (type === "text") return pick(["Fridge", "grill", "Über", ""]);
  if (name.endsWith("Time")) return pick([1_900_000_000, 4_000_000_000]);
  return type === "real" ? pick([0, 0.5, 36.6, -4]) : pick([0, 1, 2]);
}

beforeAll(async () => {
  await dbManager.useDB(`${"a".repeat(32)}.db`);
  const connection = dbManager.connections.write;
  await migrateUp(connection);
  for (const entity of Object.values<Entity>(entities)) {
    const isStoredRecord = entity.syncUp || entity.syncDown || entity.name === "Sensor";
    if (!isStoredRecord) continue;
    const table = entity.tableName;
    const rows = ids.map((_, at) => entity.columns.map((column) => randomValue(table, column, at)));
    const sql = `INSERT INTO "${table}" (${entity.columns.map(({ name }) => `"${name}"`).join()}) VALUES (${entity.columns.map(() => "?").join()})`;
    await connection.writeRows([{ sql, rows }], "NORMAL");
  }
});
afterAll(() => dbManager.closeAllConnections());

const isAnswered = (type: GraphQLObjectType, name: string) => {
  const field = type.getFields()[name];
  return (
    field &&
    (!isObjectType(getNamedType(field.type)) || typeMappings[type.name]?.fields[name]?.kind === "relation")
  );
};

const argumentsFor = (names: readonly string[]) =>
  names.includes("languageCodes") ? `(languageCodes: ["en"${next() < 0.5 ? ', "de"' : ""}])` : "";

function randomSelection(type: GraphQLObjectType, depth: number): string {
  const names = Object.keys(type.getFields()).filter(
    (name) => isAnswered(type, name) && next() < (depth > 2 ? 0.3 : 0.5),
  );
  const parts = names.map((name) => {
    const field = type.getFields()[name]!;
    const inner = getNamedType(field.type);
    const alias = next() < 0.1 ? `other_${name}: ` : "";
    const given = `${alias}${name}${argumentsFor(field.args.map((argument) => argument.name))}`;
    if (!isObjectType(inner)) return given;
    return depth > 3 ? "" : `${given} ${randomSelection(inner, depth + 1)}`;
  });
  return `{ __typename ${parts.join(" ")} }`;
}

/** Lists without an order of their own come as the engine finds them. */
const sorted = (value: unknown): unknown => {
  if (Array.isArray(value))
    return value.map(sorted).sort((a, b) => (JSON.stringify(a) < JSON.stringify(b) ? -1 : 1));
  if (value === null || typeof value !== "object") return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [key, sorted(inner)]));
};

const requiredArguments: Readonly<Record<string, string>> = {
  announcementConfirmations: `(filter: {
    announcementId: ["${btoa(`Announcement:${ids[0]}`)}"], personId: "${btoa(`Person:${ids[0]}`)}" })`,
  itemResults: "(filter: {})",
  itemTemplates: "(filter: {}, sortOrder: {})",
  assetInstances: "(sortOrder: {})",
  settings: "(filter: {})",
  workflows: "(filter: {})",
};

test.each(Object.keys(rootFields))(
  "%s: random operations answer as the plain resolver does",
  async (name) => {
    const field = getSchema().getQueryType()?.getFields()[name];
    const type = field && getNamedType(field.type);
    if (!isObjectType(type)) throw new Error(`${name} gives no objects`);
    for (let round = 0; round < 12; round++) {
      const id = btoa(`${type.name}:${pick(ids)}`);
      const given =
        requiredArguments[name] ??
        (field?.args.some((argument) => argument.name === "id") ? `(id: "${id}")` : "");
      const text = `query Random { ${name}${given} ${randomSelection(type, 0)} }`;
      const answer = await executeLocal({ text, context });
      if (answer.errors?.[0]?.message === "UNAUTHORIZED") continue;
      const plain = await executePlainly(text, {}, context);
      expect(answer.errors, text).toBeUndefined();
      expect(plain.errors, text).toBeUndefined();
      expect(sorted(answer.data), text).toEqual(sorted(JSON.parse(JSON.stringify(plain.data))));
    }
  },
);

const scalarKinds: Readonly<Record<string, readonly string[]>> = {
  String: ["text"],
  ID: ["text"],
  Int: ["int"],
  Float: ["int", "real"],
  Boolean: ["int"],
};

test("every field reads a column of its own kind", () => {
  for (const [typeName, { table, fields }] of Object.entries(typeMappings)) {
    const type = getSchema().getType(typeName);
    const entity = findEntity(table.replaceAll('"', ""));
    if (!isObjectType(type) || !entity)
      throw new Error(`${typeName} has no place in the schema or in the database`);
    for (const name of Object.keys(fields))
      expect.soft(type.getFields()[name], `${typeName}.${name}`).toBeDefined();
    for (const field of Object.values(type.getFields())) {
      const leaf = getNamedType(field.type);
      const source = fields[field.name];
      if (isObjectType(leaf) || (source && source.kind !== "column")) continue;
      const column = entity.columns.find(({ name }) => name === (source?.column ?? field.name));
      expect.soft(column, `${typeName}.${field.name}`).toBeDefined();
      if (column && !isEnumType(leaf) && !source?.read)
        expect.soft(scalarKinds[leaf.name], `${typeName}.${field.name}`).toContain(column.type);
    }
  }
});

// The device holds one location, so each of these link rows is one of its people. Few items are scored.
const mayScan = ["Location.employees", "Person.points"];

test("every nested selection finds its rows by an index", async () => {
  const variables = { coerced: {}, sources: {} };
  for (const [typeName, { fields }] of Object.entries(typeMappings)) {
    const type = getSchema().getType(typeName);
    if (!isObjectType(type) || type.getInterfaces().length === 0) continue;
    for (const [name, { kind }] of Object.entries(fields)) {
      if (kind === "column" || mayScan.includes(`${typeName}.${name}`)) continue;
      const selection = `{ ${name} ${kind === "relation" ? "{ __typename }" : ""} }`;
      const text = `{ node(id: "${btoa(`${typeName}:1`)}") { ... on ${typeName} ${selection} } }`;
      const [plan] = compileQuery(parseOperation(text), variables);
      if (!plan || "error" in plan) throw new Error(`${typeName}.${name} cannot be planned`);
      const [sql, values = []] = plan.start({ variables, context: { ...context } }).statement;
      const steps = (await dbManager.runReadQuery(`EXPLAIN QUERY PLAN ${sql}`, values)).map(({ detail }) =>
        String(detail),
      );
      const scans = steps.filter((step) => {
        const table = /^SCAN (\w+)$/.exec(step)?.[1];
        // A row found before is scanned too.
        return (
          table && !steps.some((other) => other === `CO-ROUTINE ${table}` || other === `MATERIALIZE ${table}`)
        );
      });
      expect.soft(scans, `${typeName}.${name}`).toEqual([]);
    }
  }
});
