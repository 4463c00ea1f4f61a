/*
 * Runs each query through `executeLocal` and `executePlainly` over the same small database and
 * expects one written-out answer from both. Mocks put a schema, mappings and root fields of their
 * own in place of the application's, and the tables are filled once before the first case. The
 * rows are chosen so that order, duplicates, inactive rows and missing templates each change an
 * answer.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { executeLocal } from ".";
import { dbManager } from "../../database";
import type { SqlValue } from "../../platform/sqlite";
import { executePlainly } from "./executePlainly.node";

// A small bakery: labels of cakes with versions of their templates, batches of labels, formulas that call for labels.
vi.mock("../schema/text", () => ({
  schemaText: `
    type Query { labels(first: Int): [Label!] batches: [Batch!] formulas: [Formula!] shelves: [Shelf!] }
    type Label { id: ID! name: String template: Template }
    type Template { id: ID! text: String paper: Paper }
    type Paper { id: ID! }
    type Batch { id: ID! labels: [Label!] }
    type Formula { id: ID! label: Label }
    type Shelf { id: ID! labels: [Label!] batches: [Batch!] }`,
}));
vi.mock("../types/enums", () => ({ enums: {} }));
// Vitest moves these mocks above the imports, so the factory imports the helpers that it needs
// itself.
vi.mock("../types", async () => {
  const { activeRows, children, linked, reference, related } = await import("./mapping");
  const { sql } = await import("./sql");
  // Without `rows`, the compiler reads from the table of that name.
  const type = (table: string, fields = {}, rows?: string) => ({ table, rows, rawId: true, fields });
  // Found by a shared parent and not by id: tart and bun both lead to t1. Being required, it makes
  // the compiler leave out labels without an active template; as it repeats, the compiler writes
  // its id in each label and reads the row itself once.
  const template = related(
    (label, version) => sql`${version}.parentId = ${label}.parentId AND ${version}.active = 1`,
    { required: true, repeats: true },
  );
  return {
    typeMappings: {
      Label: type("Label", { template }, activeRows("Label")),
      Template: type("Template", { paper: reference("paperId", { repeats: true }) }),
      Paper: type("Paper"),
      Batch: type("Batch", {
        labels: linked("BatchLabel", "batchId", "labelId", "link.active = 1", { linkOrder: "place" }),
      }),
      Formula: type("Formula", { label: reference("labelId") }),
      Shelf: type("Shelf", {
        labels: children("shelfId", { order: { name: "ASC" } }),
        batches: children("shelfId"),
      }),
    },
  };
});
vi.mock("../fields", async () => {
  const { sql } = await import("./sql");
  // Gives tart, pie, bun. Without `lower`, SQLite would compare capitals as smaller than "b", and
  // bun would come first.
  const byName = { order: (label: object) => sql`lower(${label as never}.name) DESC` };
  return {
    rootFields: {
      labels: { ...byName, limit: ({ first }: { readonly first?: number }) => first },
      batches: {},
      formulas: {},
      shelves: {},
    },
  };
});

/**
 * Column names first, then the rows. In batch "both", tart is linked at places 2 and 4 but
 * expected once, between pie at 1 and bun at 3. In "old", the link to bun is inactive, which
 * leaves pie. Template t2 is inactive too, so pie, whose parent is "old", has none.
 */
const tables: Readonly<Record<string, readonly [columns: string, ...rows: (readonly SqlValue[])[]]>> = {
  Label: [
    "id, name, parentId, shelfId, active",
    ["tart", "Tart", "sweet", "top", 1],
    ["bun", "bun", "sweet", "top", 1],
    ["pie", "Pie", "old", "top", 1],
    ["gone", "Gone", "sweet", "top", 0],
  ],
  Template: [
    "id, parentId, text, paperId, active",
    ["t1", "sweet", "{}", "p", 1],
    ["t2", "old", "{}", "p", 0],
  ],
  Paper: ["id", ["p"]],
  Batch: ["id, shelfId", ["both", "top"], ["old", "top"], ["empty", "top"]],
  BatchLabel: [
    "batchId, labelId, place, active",
    ["both", "pie", 1, 1],
    ["both", "tart", 2, 1],
    ["both", "bun", 3, 1],
    ["both", "tart", 4, 1],
    ["old", "pie", 1, 1],
    ["old", "bun", 1, 0],
  ],
  Formula: ["id, labelId", ["for tart", "tart"], ["for pie", "pie"], ["for nothing", null]],
  Shelf: ["id", ["top"], ["bottom"]],
};

beforeAll(async () => {
  await dbManager.useDB(`${"b".repeat(32)}.db`);
  for (const [table, [columns, ...rows]] of Object.entries(tables)) {
    await dbManager.runWriteQuery(`CREATE TABLE ${table} (${columns})`);
    // One placeholder for each value, so a row needs as many values as its table has columns.
    for (const row of rows)
      await dbManager.runWriteQuery(`INSERT INTO ${table} VALUES (${row.map(() => "?").join()})`, row);
  }
});
afterAll(() => dbManager.closeAllConnections());

/**
 * The only active template, so every label that keeps its place in an answer has this one. `whole`
 * asks for exactly these fields.
 */
const template = { id: "t1", text: "{}", paper: { id: "p" } };
const whole = "template { id text paper { id } }";

// Each case is a query and its data. Asking for the template makes it required all the way up:
// formula "for pie" goes because pie has no template, "for nothing" because it has no label, and
// batches "old" and "empty" because no label remains in them. Shelf "bottom" shows the exception,
// with empty lists.
test.each([
  // Without the template in the query, everything is there.
  [
    "{ formulas { id label { id } } }",
    {
      formulas: [
        { id: "for tart", label: { id: "tart" } },
        { id: "for pie", label: { id: "pie" } },
        { id: "for nothing", label: null },
      ],
    },
  ],
  [
    "{ batches { id labels { id } } }",
    {
      batches: [
        { id: "both", labels: [{ id: "pie" }, { id: "tart" }, { id: "bun" }] },
        { id: "old", labels: [{ id: "pie" }] },
        { id: "empty", labels: [] },
      ],
    },
  ],
  // With the template in the query, labels without one are left out, and what leads to them alone.
  [
    `{ labels { id ${whole} } }`,
    {
      labels: [
        { id: "tart", template },
        { id: "bun", template },
      ],
    },
  ],
  [`{ labels(first: 1) { id } }`, { labels: [{ id: "tart" }] }],
  [`{ formulas { id label { ${whole} } } }`, { formulas: [{ id: "for tart", label: { template } }] }],
  [
    `{ batches { id labels { id template { id } } } }`,
    {
      batches: [
        {
          id: "both",
          labels: [
            { id: "tart", template: { id: "t1" } },
            { id: "bun", template: { id: "t1" } },
          ],
        },
      ],
    },
  ],
  // A shelf stays, also without labels.
  [
    "{ shelves { id labels { id template { id } } batches { id labels { template { id } } } } }",
    {
      shelves: [
        {
          id: "top",
          labels: [
            { id: "tart", template: { id: "t1" } },
            { id: "bun", template: { id: "t1" } },
          ],
          batches: [{ id: "both", labels: [{ template: { id: "t1" } }, { template: { id: "t1" } }] }],
        },
        { id: "bottom", labels: [], batches: [] },
      ],
    },
  ],
])("%s", async (text, data) => {
  const context = { personId: null, deviceId: null, locationId: null };
  expect((await executeLocal({ text, context })).data).toEqual(data);
  // The trip through JSON leaves plain values to compare. Here the whole answer must match, so an
  // `errors` entry would fail the case as well.
  expect(JSON.parse(JSON.stringify(await executePlainly(text, {}, context)))).toEqual({ data });
});
