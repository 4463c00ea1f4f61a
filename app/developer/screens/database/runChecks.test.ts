/*
 * Runs the real checks on a location that has been started and downloaded, then damages its data
 * with SQL and looks at which findings change. The location is started once for all tests, so what
 * one test changes is still there for the next, and their order matters: the test that drops a
 * table has to come after the one that deletes rows from it. Deleting caches is tested here too,
 * because the search for them is one of the checks.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { dbManager } from "../../../database";
import { userLoginDone } from "../../../state/auth/personAuth";
import { updateSyncItem } from "../../../state/syncInfo";
import { ana } from "../../../testing/people";
import { startLocation, type RunningLocation } from "../../../testing/runningLocation.node";
import { deleteLabelCaches } from "./labelCaches";
import { FAILED, type Findings, runChecks, type TableCount } from "./runChecks";

let location: RunningLocation;
beforeAll(async () => {
  location = await startLocation();
  await location.download();
});
afterAll(() => location.stop());

/**
 * Merges the single reports into one object, as the screen does. The signal is never aborted, so
 * each check gets to report.
 */
const check = async (): Promise<Findings> => {
  let findings: Findings = {};
  await runChecks((finding) => (findings = { ...findings, ...finding }), new AbortController().signal);
  return findings;
};
/**
 * Takes a batch of statements, each an array of its own, hence the double brackets.
 */
const change = (sql: string) => location.write.executeSql([[sql]]);

test("the caches of labels are deleted, their other values stay, and the server hears of it", async () => {
  const [first, second] = await location.write.runQuery("SELECT id, templateVars FROM DateCode LIMIT 2");
  const write = (id: unknown, templateVars: string) =>
    location.write.runQuery("UPDATE DateCode SET templateVars = ? WHERE id = ?", [templateVars, String(id)]);
  // Both texts contain "cache", so the search finds two labels. Only this one has it as a key of
  // its own, so only this one is changed, and the other is still found afterwards.
  await write(first?.id, '{"name":"Soup","cache":{"a":1}}');
  await write(second?.id, '{"cacheKey":"b"}');
  expect((await check()).labelsWithCache).toHaveLength(2);
  // Emptied so that the events read at the end can come only from the deletion.
  await location.write.runQuery("DELETE FROM DirtyEvent");
  await deleteLabelCaches();
  expect((await check()).labelsWithCache).toMatchObject([
    { id: second?.id, templateVars: '{"cacheKey":"b"}' },
  ]);
  expect(await location.write.runQuery("SELECT tableName, itemId FROM DirtyEvent")).toEqual([
    { tableName: "DateCode", itemId: first?.id },
  ]);

  await write(first?.id, '{"cache":1}');
  // Cut off, so parsing it throws before anything is saved. The first label keeps its cache as
  // well, and both are still found.
  await write(second?.id, '{"cache":');
  await expect(deleteLabelCaches()).rejects.toThrow();
  expect((await check()).labelsWithCache).toHaveLength(2);
});

test("the token counts while its person is signed in; without a connection none is needed", async () => {
  // Signing in alone doesn't change the finding. It turns true once the connectivity is "none".
  expect(await check()).toMatchObject({ isTokenOk: false });
  location.dispatch(userLoginDone(ana));
  expect(await check()).toMatchObject({ isTokenOk: false });
  location.dispatch(updateSyncItem("connectivityStatus", "none"));
  expect(await check()).toMatchObject({ isTokenOk: true });
});

test("each check finds the damage that it looks for", async () => {
  const sound = { itemsWithNoTemplates: 0, missingSublistInstances: 0, outdatedListTemplates: 0 };
  expect(await check()).toMatchObject(sound);

  // An active result whose template doesn't exist. It is deleted again below, so that the next
  // damage is seen by itself.
  await change(`INSERT INTO ItemResult (id, active, itemTemplateId) VALUES ('lost', 1, 'nowhere')`);
  expect(await check()).toMatchObject({ ...sound, itemsWithNoTemplates: 1 });
  await change(`DELETE FROM ItemResult WHERE id = 'lost'`);

  // How many links go depends on the downloaded data, so the test asks only for more than 0. They
  // aren't put back, which is why the last step looks at one finding only.
  await change(`DELETE FROM ItemResultSubListInstance WHERE ruleActionId IS NULL`);
  const { missingSublistInstances, ...others } = await check();
  expect(missingSublistInstances).toBeGreaterThan(0);
  expect(others).toMatchObject({ itemsWithNoTemplates: 0, outdatedListTemplates: 0 });

  await change(`DELETE FROM AdHocItemTemplate WHERE itemTemplateId =
    (SELECT item.id FROM ItemTemplate item JOIN ListTemplateHasItemTemplate link
      ON link.parentItemTemplateId = item.parentId WHERE item.active = 1 LIMIT 1)`);
  expect((await check()).outdatedListTemplates).toBeGreaterThan(0);
});

test("a check that cannot be made says so, and the others are made all the same", async () => {
  // The query for outdated templates now throws and gives FAILED, while the later checks still
  // run. No table has a null count, because the names come from the database itself, which no
  // longer lists the dropped one.
  await change("DROP TABLE AdHocItemTemplate");
  const findings = await check();
  expect(findings).toMatchObject({ outdatedListTemplates: FAILED, itemsWithNoTemplates: 0 });
  const tables = findings.tableData as readonly TableCount[];
  expect(tables.find(({ name }) => name === "Location")).toEqual({ name: "Location", count: 1 });
  expect(tables.filter(({ count }) => count === null)).toEqual([]);
});

test("whoever leaves ends it", async () => {
  const leaving = new AbortController();
  const runQuery = vi.spyOn(dbManager.connections.read, "runQuery");
  // Aborts during the first report, so the loop ends before the second check: one report and one
  // query in all.
  const report = vi.fn(() => leaving.abort());
  await runChecks(report, leaving.signal);
  expect([report.mock.calls, runQuery.mock.calls.length]).toEqual([[[{ itemsWithNoTemplates: 0 }]], 1]);
});
