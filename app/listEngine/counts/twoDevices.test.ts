import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type RunningServer, startServer } from "../../../server";
import { setContextInfo } from "../../core/context";
import { toGlobalId } from "../../core/globalId";
import { dbManager, markRows } from "../../database";
import { readLastSync } from "../../sync/engine/lastSync";
import { syncDown } from "../../sync/tasks/syncDownTask";
import { syncUpWorker } from "../../sync/tasks/syncUpWorker";
import { connectDevice } from "../../testing/connectDevice.node";
import { openDevice } from "../../testing/device.node";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  Formula,
  itemNamed,
  SubList,
  YesNo,
} from "../../testing/lists.node";
import { insert, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";

const ITEMS = ["one", "two", "three", "four"];
let folder: string;
let server: RunningServer;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), "kevra-two-"));
  server = await startServer({ dataDir: join(folder, "server") });
});
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

/** Two tablets of one location, of which one is in the hand at a time. */
async function connectTablets(...names: readonly string[]) {
  const connections = new Map<string, Awaited<ReturnType<typeof connectDevice>>>();
  for (const name of names) connections.set(name, await connectDevice(server.address, "HARBOR", name));
  return async <T>(name: string, work: () => Promise<T>, { isOnline = true } = {}): Promise<T> => {
    const connection = connections.get(name);
    if (!connection) throw new Error(`No tablet ${name}`);
    const device = await openDevice({ server, folder: join(folder, name), connection });
    setContextInfo({ locationId: connection.locationId });
    if ((await readLastSync(device.write)) === 0) await device.download();
    try {
      const result = await work();
      if (isOnline) await device.run(syncUpWorker);
      if (isOnline) await device.run(syncDown);
      // What the download changed is sent too.
      if (isOnline) await device.run(syncUpWorker);
      expect(device.errors).toEqual([]);
      return result;
    } finally {
      await device.close();
    }
  };
}

const lists = (id: string) =>
  query(
    `SELECT id, incompleteCount, lateCount, onTimeCount, unsweptCount, score, maxPossibleScore, startTime
      FROM ListInstance WHERE rootListInstanceId = ? ORDER BY id`,
    id,
  );

test("two tablets that answer different items of one list agree, and the last answer completes it on both", async () => {
  const onTablet = await connectTablets("left", "right");
  const id = await onTablet("left", async () => {
    await insert("Person", [{ id: PERSON, firstName: "Ana" }]);
    const items = ITEMS.map((name) => ({
      name,
      type: name === "two" ? YesNo : Checkmark,
      scores: { 1: 0.3 },
    }));
    const sum = ["one", "four"].map((name) => `{${toGlobalId("ItemTemplate", idOf(name))}}`).join(" + ");
    await addTemplate("below", [...items, { name: "sum", type: Formula, resultFormula: sum }]);
    await addTemplate("above", [{ name: "section", type: SubList, subListTemplateId: idOf("below") }]);
    for (const table of ["ListTemplate", "ItemTemplate", "ItemScore"]) {
      const rows = await query(`SELECT id FROM ${table} WHERE syncedTime IS NULL`);
      await dbManager.runWriteQuery([
        markRows(
          table,
          rows.map((row) => String(row.id)),
        ),
      ]);
    }
    return createList(idOf("above"));
  });
  const answerItems =
    (...names: readonly string[]) =>
    async () => {
      for (const name of names) await answer(name, { resultDouble: 1 });
    };
  await onTablet("right", async () => {});

  // What the left one has answered stays there until both have.
  await onTablet("left", answerItems("one", "two"), { isOnline: false });
  await onTablet("right", answerItems("three", "four"));
  for (const name of ["left", "right"]) await onTablet(name, async () => {});

  const read = async () => ({ lists: await lists(id), sum: (await itemNamed("sum")).resultDouble });
  const left = await onTablet("left", read, { isOnline: false });
  expect(left).toMatchObject({ sum: 2, lists: [{ incompleteCount: 0 }, { incompleteCount: 0 }] });
  expect(await onTablet("right", read, { isOnline: false })).toEqual(left);
});
