/*
 * Runs the statements for the utility labels against a test location's database, then reads the
 * result both as raw rows and as the screens get it. The first test repeats the start to show that
 * unchanged rows stay untouched and changed ones are restored. The second follows the labels
 * through the category query to the details that printing needs. Both share one open location and
 * a clock that the tests move.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { CUSTOM_LABEL_ID, DATE_UTILITY_ID, UTILITY_LABEL_IDS } from "../../core/equipment";
import { dbManager } from "../../database";
import { executeLocal } from "../../graphql/execution";
import { clock } from "../../platform/clock";
import { driveClock } from "../../testing/clock";
import { leaveLocation, LOCATION_ID, openLocation, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { fetchLabelDetails } from "../printing/fetchLabelDetails";
import { populateUtilityLabels } from "./populateUtilityLabels";

const time = driveClock();
beforeAll(openLocation);
afterAll(leaveLocation);

const start = () => dbManager.runWriteQuery(populateUtilityLabels(LOCATION_ID, idOf("company")));
const TABLES = ["DateCode", "DateCodeCategory", "DateCodeHasCategory", "DateCodeTemplate"];
/**
 * The fixed order by id makes two readings comparable as whole arrays.
 */
const readAll = () => Promise.all(TABLES.map((table) => query(`SELECT * FROM ${table} ORDER BY id`)));

test("every start leaves the same labels, and writes only what somebody has changed", async () => {
  await start();
  const first = await readAll();
  // Four labels, one category, four links and three templates: two of the labels share a template.
  expect(first.map((rows) => rows.length)).toEqual([4, 1, 4, 3]);
  // Without a step in time, a needless rewrite would store the same `updateTime` and go unnoticed.
  await time.advance(60_000);
  await start();
  expect(await readAll()).toEqual(first);
  // Setting a name to NULL checks the comparison in the upsert as well: an ordinary `<>` against
  // NULL would not be true, and the name would stay lost.
  await dbManager.runWriteQuery("UPDATE DateCode SET productName = NULL, active = 0");
  await start();
  const [labels = []] = await readAll();
  expect(labels.map(({ productName }) => productName)).toEqual(
    first[0]?.map(({ productName }) => productName),
  );
  // The clock counts milliseconds, the column whole seconds.
  expect(labels[0]?.updateTime).toBe(Math.floor(clock.now() / 1000));
  expect(await query("SELECT * FROM DirtyEvent")).toEqual([]);
});

test("the screens find them in their category, ready to print", async () => {
  await start();
  const text = `{ labelCategories { name labels { id name templateVars template { id width } } } }`;
  const { data } = await executeLocal({ text, variables: {}, context: { personId: null } });
  const [category] = (data ?? {}).labelCategories as readonly [{ labels: readonly { id: string }[] }];
  expect(category).toMatchObject({ name: "Utility Labels" });
  // Both sides are sorted because only membership matters here, not the order in the category.
  expect(category.labels.map(({ id }) => id).toSorted()).toEqual(UTILITY_LABEL_IDS.toSorted());

  // The three templates are in the table, but their negative size must not turn up as a size of
  // label.
  expect(await dbManager.connections.read.getRepository("DateCodeTemplate").getSortedLabelSizes()).toEqual(
    [],
  );

  const read = async (wanted: string) => {
    const label = category.labels.find(({ id }) => id === wanted) as never;
    return fetchLabelDetails(label, LOCATION_ID);
  };
  expect(await read(CUSTOM_LABEL_ID)).toMatchObject({
    template: { width: -1, height: -1, data: { layout: { rows: { row1: { order: ["item1"] } } } } },
  });
  // All three items point to `var1`, so a single duration sets everything the label prints.
  expect(await read(DATE_UTILITY_ID)).toMatchObject({
    templateVars: { fields: { duration: { var1: { value: 0, interval: 2 } } } },
    template: { templateVars: { item1: { tag: "var1" }, item2: { tag: "var1" }, item3: { tag: "var1" } } },
  });
});
