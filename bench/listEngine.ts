import { toGlobalId } from "../app/core/globalId";
import { dbManager } from "../app/database";
import { quoteName } from "../app/database/sql";
import { executeLocal } from "../app/graphql/execution";
import { addLargeChecklist, LEVELS } from "../app/testing/largeChecklist.node";
import { insert, leaveLocation, openLocation, PERSON } from "../app/testing/location.node";
import { idOf } from "../app/testing/people";
import type { Comparison, Ways } from "./measure";
import { openPlainDatabase, type PlainDatabase, type Step } from "./plainDatabase";

const mode = { mode: "LOCATION", id: toGlobalId("Location", idOf("loc")) };

async function mutate(field: string, selection: string, input: object) {
  const type = `${field.charAt(0).toUpperCase()}${field.slice(1)}Input`;
  const { data, errors } = await executeLocal({
    text: `mutation($input: ${type}!) { ${field}(input: $input) { ${selection} } }`,
    variables: { input: { mode, ...input } },
    context: { personId: PERSON, deviceId: idOf("dev") },
  });
  if (errors) throw new Error(errors[0]?.message);
  return data?.[field] as { readonly listInstance?: { readonly id: string } };
}

const createList = async () => {
  const input = { listTemplateId: toGlobalId("ListTemplate", idOf(LEVELS[0])), deadlineTimestamp: 4e9 };
  return (await mutate("createListInstance", "listInstance { id }", input)).listInstance?.id ?? "";
};

/** Answers the newest item with that template. */
async function answer(name: string, resultDouble: number) {
  const sql = "SELECT id FROM ItemResult WHERE itemTemplateId = ? ORDER BY rowid DESC LIMIT 1";
  const [item] = await dbManager.runReadQuery(sql, [idOf(name)]);
  const itemResults = [{ itemResultId: toGlobalId("ItemResult", String(item?.id)), resultDouble }];
  const selection = `itemResults { id resultDouble completionTimestamp person { id } listInstance { id incompleteCount } }
    listInstanceItemCounts { id incompleteCount }`;
  return mutate("updateListInstanceFromItemResultsChange", selection, { itemResults });
}

/** Copies all tables and rows of the application's database. */
async function copyInto(plain: PlainDatabase): Promise<void> {
  const schema = await dbManager.runReadQuery(
    "SELECT type, name, sql FROM sqlite_master WHERE sql IS NOT NULL AND name NOT LIKE 'sqlite_%' ORDER BY type DESC",
  );
  await plain.execute(schema.map(({ sql }) => sql).join(";"));
  const rows = [];
  for (const { type, name } of schema) {
    if (type !== "table") continue;
    const table = quoteName(String(name));
    const found = await dbManager.runReadQuery(`SELECT * FROM ${table}`);
    const places = Object.keys(found[0] ?? {}).map(() => "?");
    if (found.length > 0)
      rows.push({ sql: `INSERT INTO ${table} VALUES (${places.join()})`, rows: found.map(Object.values) });
  }
  await plain.hold(rows);
  await plain.writeHeld();
  await plain.execute("PRAGMA synchronous = FULL");
}

const CONTENT = `SELECT (SELECT count(*) FROM ItemResult), (SELECT total(completionTime) FROM ItemResult),
  (SELECT total(resultDouble) FROM ItemResult), (SELECT total(incompleteCount) FROM ListInstance),
  (SELECT count(*) FROM DirtyEvent)`;

/** Compares a change in the application with the bare SQL statements that it led to, which run on a plain database. */
async function besideItsStatements(
  run: (round: number) => Promise<unknown>,
  before: () => Promise<unknown> = async () => {},
): Promise<Ways> {
  await openLocation();
  await insert("Device", [{ id: idOf("dev"), companyId: idOf("co") }]);
  await addLargeChecklist();
  await createList();
  const plain = await openPlainDatabase();
  await copyInto(plain);

  let steps: Step[] = [];
  const connection = dbManager.connections.write;
  const executeSql = connection.executeSql.bind(connection) as (
    batch: Step,
    options?: object,
  ) => Promise<never>;
  connection.executeSql = (batch: Step, options?: object) => {
    steps.push(batch);
    return executeSql(batch, options);
  };
  const take = () => steps.splice(0);

  let round = 0;
  let prepared: readonly Step[] = [];
  return {
    product: {
      async before() {
        await before();
        prepared = take();
        round += 1;
      },
      run: () => run(round),
      result: async () => Object.values((await executeSql([[CONTENT]]))[0] ?? {}),
    },
    baseline: {
      async before() {
        await plain.holdSteps(prepared);
        await plain.runSteps();
        await plain.holdSteps(take());
      },
      run: () => plain.runSteps(),
      result: async () => (await plain.query(CONTENT))[0],
    },
    close: () => Promise.all([leaveLocation(), plain.close()]),
  };
}

let list = "";

async function answerWhatMustBe() {
  list = await createList();
  for (const level of LEVELS) await answer(`${level} must`, 1);
}

const goal = { Node: 2, Chromium: 2 };

/** Measured on a checklist with three levels of sub-lists, 300 items, formulas and rules. */
export const listEngine: readonly Comparison[] = [
  { path: "create a checklist of 300 items", goal, prepare: () => besideItsStatements(createList) },
  {
    path: "save one answer in its lowest list",
    goal,
    prepare: () => besideItsStatements((round) => answer("fridge 0", round % 2)),
  },
  {
    path: "submit it",
    goal,
    prepare: () =>
      besideItsStatements(
        () => mutate("submitListItems", "listInstance { id }", { listInstanceId: list }),
        answerWhatMustBe,
      ),
  },
];
