/*
 * Two devices, a and b, upload conflicting work orders and answers to one local server, and the
 * tests check which values survive and what the uploader is told. Rows go up with syncUp; outcomes
 * are read from the reply, from the server's database, or from a syncDown that starts at a time
 * taken beforehand. The server, its database and both devices are shared by all tests, so rows
 * that one test closes or numbers stay that way for the next.
 */
import { expect, test } from "vitest";
import { ANSWER_TO_DELETED, ANSWER_TOO_LATE } from "../../app/core/constants";
import { connectDevice, rowsOfTable } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { randomId } from "../connection/secrets";
import type { Row } from "../data/tables";

const TABLE = "WorkOrderInstance";
const PROPERTY = "WorkOrderInstanceProperty";
const server = await startLocalServer({});
const [a, b] = [await connectDevice(server.address), await connectDevice(server.address)];
/**
 * Gives an empty object when nothing matches, so callers can destructure or spread the result. The
 * condition goes into the SQL as it stands.
 */
const find = (condition: string) =>
  server.database().query(`SELECT * FROM ${TABLE} WHERE ${condition} LIMIT 1`)[0] ?? {};
const stored = ({ id = "" }: Row) => find(`id = '${id}'`);

test("each new work order gets the next number of its template, and its device hears of it", async () => {
  // The numbers expected below, 122 and 123, rely on 121 being the last one given in this
  // template.
  const { listId = null } = find("referenceId = '121'");
  const create = (instanceTitle: string): Row => ({
    id: randomId(),
    listId,
    instanceTitle,
    referenceId: null,
  });
  const [freezer, fryer] = [create("Freezer"), create("Fryer")];
  const before = (await a.syncDown(0)).proposedServerTimeStamp ?? 0;
  await a.syncUp(TABLE, freezer);
  await b.syncUp(TABLE, fryer);
  // The reply with the number got lost, and somebody corrected the title before it came.
  await a.syncUp(TABLE, freezer);
  // Freezer goes up three times, each time with referenceId null. It has to keep 122 and take the
  // new title; a number drawn per upload would push fryer beyond 123.
  await a.syncUp(TABLE, { ...freezer, instanceTitle: "Walk-in freezer" });
  expect(rowsOfTable((await a.syncDown(before)).data, TABLE)).toMatchObject([
    { id: freezer.id, referenceId: "122", instanceTitle: "Walk-in freezer" },
    { id: fryer.id, referenceId: "123" },
  ]);
  // A listId that no work order has used yet starts its own count at 1.
  const first = { ...create("First"), listId: "a new template" };
  await b.syncUp(TABLE, first);
  expect(stored(first)).toMatchObject({ referenceId: "1" });
});

test("a closed work order stays for those who look back, whatever a device does that has not heard of it", async () => {
  // Copied before the closing, so the later upload from b still has completionTime null, as on a
  // device that missed it.
  const open = { ...find("completionTime IS NULL AND active = 1"), syncedTime: null };
  const closing = { completionTime: 1000, submitPersonId: "a" };
  await a.syncUp(TABLE, { ...open, ...closing });
  await b.syncUp(TABLE, { ...open, active: 0 });
  expect(stored(open)).toMatchObject({ ...closing, active: 1 });

  // The same conflict in reverse: the deletion arrives first, and the closing has to bring active
  // back to 1. The row closed above no longer matches, so this finds another one.
  const deleted = { ...find("completionTime IS NULL AND active = 1"), syncedTime: null };
  await a.syncUp(TABLE, { ...deleted, active: 0 });
  await b.syncUp(TABLE, { ...deleted, ...closing });
  expect(stored(deleted)).toMatchObject({ ...closing, active: 1 });
});

test.each(["before", "after"])(
  "an answer from before a work order was closed stands, also when it arrives %s the closing",
  async (order) => {
    // Takes an unanswered item of a work order that is still open. Each run closes its work order,
    // so the second run finds a different one.
    const [item] = server.database().query(
      `SELECT * FROM WorkOrderInstanceProperty WHERE completionTime IS NULL AND listInstanceId IN
        (SELECT id FROM ${TABLE} WHERE completionTime IS NULL AND active = 1) LIMIT 1`,
    );
    const open: Row = { ...item, syncedTime: null, updateTime: 800 };
    // Time and result come after the spread of answer and override it. The constant answer is
    // declared below, which works because the function is first called after that.
    const answerAt = (time: number, resultDouble: number) =>
      b.syncUp(PROPERTY, { ...open, ...answer, resultDouble, completionTime: time, updateTime: time });
    const answer = { resultDouble: 48.5, personId: "b", saverId: "b", completionTime: 900, updateTime: 900 };
    const before = (await a.syncDown(0)).proposedServerTimeStamp ?? 0;

    if (order === "before") await answerAt(900, 48.5);
    const closing = { completionTime: 1000, submitPersonId: "a" };
    await a.syncUp(TABLE, { ...stored({ id: open.listInstanceId ?? null }), syncedTime: null, ...closing });
    const notApplicable = { isMarkedNA: 1, personId: "a", completionTime: 1000 };
    // The mark has completionTime 1000 but keeps updateTime 800 from open, so by updateTime it is
    // older than the answer of 900, which must win in both orders.
    await a.syncUp(PROPERTY, { ...open, ...notApplicable });
    if (order === "after") {
      // With the closing at 1000, an answer of 1001 is refused with a reason, while one of 900 is
      // taken without any data in the reply.
      expect((await answerAt(1001, 50)).data).toMatchObject([{ itemId: open.id, reason: ANSWER_TOO_LATE }]);
      expect((await answerAt(900, 48.5)).data).toBeUndefined();
    }
    expect(rowsOfTable((await a.syncDown(before)).data, PROPERTY)).toMatchObject([
      { id: open.id, ...answer, isMarkedNA: open.isMarkedNA },
    ]);
    // An answer from before the closing can still be replaced by a later one, 900 by 950, as long
    // as that also precedes 1000. The refused 1001 must leave 49 in place.
    expect((await answerAt(950, 49)).data).toBeUndefined();
    expect((await answerAt(1001, 51)).data).toMatchObject([{ itemId: open.id, reason: ANSWER_TOO_LATE }]);
    expect(rowsOfTable((await a.syncDown(before)).data, PROPERTY)).toMatchObject([
      { resultDouble: 49, updateTime: 950 },
    ]);
  },
);

test("whoever answers a work order that others have deleted meanwhile is told", async () => {
  const order = { id: randomId(), instanceTitle: "Freezer", active: 1 };
  const answer = { id: randomId(), listInstanceId: order.id, resultDouble: 3, completionTime: 900 };
  await a.syncUp(TABLE, order);
  await a.syncUp(TABLE, { ...order, active: 0 });
  // The person who uploads from a, where the work order was deleted, gets no notice; b sends the
  // same answer and does.
  expect((await a.syncUp(PROPERTY, { ...answer, personId: "a" })).data).toBeUndefined();
  const told = [{ itemId: answer.id, reason: ANSWER_TO_DELETED, personId: "b" }];
  expect((await b.syncUp(PROPERTY, { ...answer, personId: "b" })).data).toMatchObject(told);
});
