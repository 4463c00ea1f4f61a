/*
 * Runs two or more simulated tablets against one local server and checks how it merges what they
 * send about the same list: which answer stands, which goes into the item's history, and what each
 * tablet hears back. Each test takes its tablets from openList, sends rows in the order in which
 * they would arrive, and then reads the server's database directly. The syncedTime of a sent row
 * tells how much its tablet had heard of, so rows with an old one play a tablet without a network.
 * All tests share the database, and openList finds a list without answers each time.
 */
import { expect, test } from "vitest";
import { ANSWER_TO_DELETED, ANSWER_TOO_LATE } from "../../app/core/constants";
import { ItemType } from "../../app/database/entities";
import { connectDevice, rowsOfTable } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { randomId } from "../connection/secrets";
import type { Row } from "../data/tables";

const server = await startLocalServer({});
/**
 * Reads past the sync protocol, so the tests see what the server has stored and not what it would
 * tell a tablet.
 */
const query = (sql: string, ...values: readonly string[]) => server.database().query(sql, ...values);
/**
 * A row that doesn't exist becomes an empty object, so that a comparison fails with a readable
 * difference and spreading it does no harm.
 */
const stored = (table: string, id: unknown) =>
  query(`SELECT * FROM ${table} WHERE id = ?`, String(id))[0] ?? {};

type Tablet = Awaited<ReturnType<typeof connectDevice>>;

/** Two tablets that have the same open list, which nobody has begun, and one of its items. */
async function openList() {
  // Both tablets connect before anything is answered, and neither hears of the other's changes
  // unless a test calls syncDown for it.
  const tablets = [await connectDevice(server.address), await connectDevice(server.address)] as const;
  // Both rows get this time as their syncedTime. Whatever a test builds from them therefore counts
  // as based on the untouched list, even if the other tablet has answered by then.
  const syncedTime = (await tablets[0].syncDown(0)).proposedServerTimeStamp ?? 0;
  // The condition on other items keeps the tests apart: once an answer with a completionTime is
  // stored in a list, a later test can't get that list.
  const [item] =
    query(`SELECT item.* FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
    JOIN ItemTemplate template ON template.id = item.itemTemplateId AND template.type = ${ItemType.Checkmark}
    WHERE list.completionTime IS NULL AND NOT EXISTS (SELECT 1 FROM ItemResult other
      WHERE other.listInstanceId = list.id AND other.completionTime IS NOT NULL) LIMIT 1`);
  const list: Row = { ...stored("ListInstance", item?.listInstanceId), syncedTime };
  return { tablets, list, item: { ...item, syncedTime } as Row };
}

/**
 * The number serves as value and as time: 4 is given at 1004 and 7 at 1007. Both are before 2000,
 * when submit completes the list, so an answer is not refused merely because of its time.
 */
const answerOf = (personId: string, resultDouble: number): Row => ({
  resultDouble,
  personId,
  saverId: personId,
  completionTime: 1000 + resultDouble,
  updateTime: 1000 + resultDouble,
  systemRecorded: 0,
  isMarkedNA: 0,
});

/** Submits a list together with the answer to one item. */
async function submit(tablet: Tablet, list: Row, answer: Row) {
  // The list goes first, as the server judges an answer by the completionTime that it has stored
  // for the list. The new swept mark then shows that the answer was part of the submission.
  await tablet.syncUp("ListInstance", { ...list, completionTime: 2000, submitPersonId: "a" });
  await tablet.syncUp("ItemResult", { ...answer, swept: 1 });
}

/**
 * The joins give one row for each choice and sensor of an entry. An entry with two choices counts
 * twice in toHaveLength, and one without any still appears, with null in their place.
 */
const historyOf = ({ listInstanceId, itemTemplateId }: Row) =>
  query(
    `SELECT ItemAudit.*, value.resultId AS chosen, measured.peripheralId FROM ItemAudit
      LEFT JOIN ItemAuditValue value ON value.itemAuditId = ItemAudit.id AND value.active = 1
      LEFT JOIN ItemAuditHasPeripheral measured ON measured.itemAuditId = ItemAudit.id
      WHERE listInstanceId = ? AND itemTemplateId = ?`,
    String(listInstanceId),
    String(itemTemplateId),
  );
/**
 * Rows taken away stay in the table with active 0, so only the active ones tell what belongs to
 * the answer now.
 */
const beside = (table: string, { id }: Row) =>
  query(`SELECT * FROM ${table} WHERE itemResultId = ? AND active = 1`, String(id));

/** Sends the rows beside an answer: a chosen value, and the sensor that measured it. */
async function sendBeside(tablet: Tablet, { id: itemResultId = null }: Row, name: string) {
  // The answer itself has to be sent before this, since these rows name only the item and go with
  // whatever answer the tablet gave last.
  const row = { itemResultId, active: 1 };
  await tablet.syncUp("ItemResultValue", {
    ...row,
    id: `${name}${randomId().slice(name.length)}`,
    resultId: name,
  });
  await tablet.syncUp("ItemResultHasPeripheral", { ...row, peripheralId: `sensor of ${name}` });
}

test("an answer stands as a whole, with the person and the sensor that it came from", async () => {
  const { tablets, item } = await openList();
  const [a, b] = tablets;
  const measured = { ...answerOf("a", 4), systemRecorded: 1, resultText: "by the sensor" };
  await a.syncUp("ItemResult", { ...item, ...measured });
  await sendBeside(a, item, "a");

  // This row still has the item open, but the tablet hasn't changed that, so it takes nothing away
  // from the other's answer. The assignment is a change of its own and gets through: no
  // ItemAssignment has this id, so it counts as one for this list alone.
  await b.syncUp("ItemResult", { ...item, assignmentId: "task of b" });
  expect(stored("ItemResult", item.id)).toMatchObject({ ...measured, assignmentId: "task of b" });
  expect(beside("ItemResultHasPeripheral", item)).toHaveLength(1);

  // Now the answer differs from what the tablet knew. It replaces the other one with all its
  // columns, and the text, the choice and the sensor of the 4 must not remain beside the 7.
  await b.syncUp("ItemResult", { ...item, ...answerOf("b", 7), assignmentId: "task of b" });
  expect(stored("ItemResult", item.id)).toMatchObject({ ...answerOf("b", 7), resultText: null });
  expect([beside("ItemResultHasPeripheral", item), beside("ItemResultValue", item)]).toEqual([[], []]);
});

test("an answer that comes after its list was submitted goes into the item's history, and its device hears of it", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  await submit(a, list, { ...item, ...answerOf("a", 4) });
  await sendBeside(a, item, "a");

  // Given at 1007, before the submission at 2000, and late all the same: the item already has a
  // submitted answer, and an earlier time only helps where the submission left it open.
  const late = { ...item, ...answerOf("b", 7) };
  const refused = [{ table: "ItemResult", itemId: item.id, reason: ANSWER_TOO_LATE, personId: "b" }];
  // Taken after the submission, so that the news read from here on can't contain the standing
  // answer unless the server sends it anew.
  const before = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  expect((await b.syncUp("ItemResult", late)).data).toEqual(refused);
  await sendBeside(b, item, "b");
  // Sent again, since the device may have missed the refusal.
  expect((await b.syncUp("ItemResult", late)).data).toEqual(refused);

  // Neither the refused answer nor the rows sent beside it may touch what was submitted.
  const standing = { ...answerOf("a", 4), swept: 1 };
  expect(stored("ItemResult", item.id)).toMatchObject(standing);
  expect(beside("ItemResultValue", item)).toMatchObject([{ resultId: "a" }]);
  expect(beside("ItemResultHasPeripheral", item)).toMatchObject([{ peripheralId: "sensor of a" }]);
  // A single entry, though the answer was sent twice. The choice and the sensor that came after
  // the refusal have joined it.
  expect(historyOf(item)).toMatchObject([
    { resultDouble: 7, personId: "b", chosen: "b", peripheralId: "sensor of b", auditPersonId: null },
  ]);
  // The tablet still shows its 7. It gets the standing answer again, and its own choice as
  // inactive, so that it ends up with what the server has.
  const news = (await b.syncDown(before)).data;
  expect(rowsOfTable(news, "ItemResult")).toMatchObject([{ id: item.id, ...standing }]);
  expect(rowsOfTable(news, "ItemResultValue")).toContainEqual(
    expect.objectContaining({ resultId: "b", active: 0 }),
  );
});

test("the device that submitted a list may send its answers later, and changes none of them any more", async () => {
  const { tablets, item, list } = await openList();
  const [a] = tablets;
  // An earlier answer from the same tablet, so that the submission replaces one that it knew.
  await a.syncUp("ItemResult", { ...item, ...answerOf("a", 3) });
  // The tablet's clock was set back before the submission.
  const submitted = { ...answerOf("a", 4), updateTime: 9000, swept: 1 };
  // By its time, 9000 against 2000, this answer would be late. The swept mark is new compared with
  // the answer before, and a new mark decides without a look at the time.
  await submit(a, list, { ...item, ...submitted });
  expect(stored("ItemResult", item.id)).toMatchObject(submitted);

  // Taking the mark back shows that this was done after the submission. It is kept out of the list
  // like any other late change.
  const cleared = { resultDouble: null, personId: null, completionTime: null, updateTime: 2001, swept: 0 };
  await a.syncUp("ItemResult", { ...item, ...cleared });
  // The mark is the same as in the submitted answer and so proves nothing here. The time decides,
  // and 2002 is after 2000.
  const late = { ...answerOf("a", 7), updateTime: 2002, swept: 1 };
  expect((await a.syncUp("ItemResult", { ...item, ...late })).data).toMatchObject([{ itemId: item.id }]);
  expect(stored("ItemResult", item.id)).toMatchObject(submitted);
  // Only the 7 has an entry: the 3 was replaced on its own tablet, and an emptied answer leaves
  // nothing to keep.
  expect(historyOf(item)).toMatchObject([{ resultDouble: 7 }]);
});

test("a submitted list has the flags of the device that has submitted it", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  const flag = (itemFlagId: string) => ({ id: randomId(), itemResultId: item.id, itemFlagId, active: 1 });
  const raised = flag("raised");
  await a.syncUp("ItemResultHasItemFlag", raised);
  // Without the answer that has raised it.
  await b.syncUp("ItemResultHasItemFlag", { ...raised, active: 0 });
  await submit(a, list, { ...item, ...answerOf("a", 4) });
  // Sent once more by the tablet that submitted, this undoes what the other one took away before.
  // A flag from the other tablet no longer gets in.
  await a.syncUp("ItemResultHasItemFlag", raised);
  await b.syncUp("ItemResultHasItemFlag", flag("raised by an answer that gave way"));
  expect(beside("ItemResultHasItemFlag", item)).toMatchObject([{ itemFlagId: "raised" }]);
});

test("an answer that had arrived gives way to the list that was submitted without it", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  await b.syncUp("ItemResult", { ...item, ...answerOf("b", 7) });
  await sendBeside(b, item, "b");
  // The submitting tablet has never heard of the 7. Its own answer is on record, so the earlier
  // arrival moves to the history together with its choice.
  await submit(a, list, { ...item, ...answerOf("a", 4) });
  expect(stored("ItemResult", item.id)).toMatchObject({ ...answerOf("a", 4), swept: 1 });
  expect(beside("ItemResultHasPeripheral", item)).toEqual([]);
  expect(historyOf(item)).toMatchObject([{ resultDouble: 7, personId: "b", chosen: "b" }]);
  // The refusal comes with whatever the tablet sends next, and again where the reply got lost.
  const note = { id: randomId() };
  // The same note sent twice means that the tablet may not have got the first reply, so the
  // refusal is repeated.
  for (const _ of ["first", "again"])
    expect((await b.syncUp("Note", note)).data).toMatchObject([{ itemId: item.id, personId: "b" }]);
  // A new note shows that the reply has arrived, and the refusal isn't told a third time.
  expect((await b.syncUp("Note", { id: randomId() })).data).toBeUndefined();
});

test("of two devices that submit a list the first one does", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  await submit(a, list, { ...item, ...answerOf("a", 4) });
  await b.syncUp("ListInstance", { ...list, completionTime: 3000, submitPersonId: "b", incompleteCount: 1 });
  // The swept mark doesn't help here: it only counts from a device whose submission the server has
  // accepted, and the item has an answer already.
  await b.syncUp("ItemResult", { ...item, ...answerOf("b", 7), swept: 1 });
  expect(stored("ListInstance", list.id)).toMatchObject({ completionTime: 2000, submitPersonId: "a" });
  expect(stored("ItemResult", item.id)).toMatchObject(answerOf("a", 4));
  expect(historyOf(item)).toMatchObject([{ resultDouble: 7 }]);
});

test.each(["before", "after"])(
  "what others change of a list or delete, %s its submission arrives, leaves it as it was submitted",
  async (order) => {
    const { tablets, list, item } = await openList();
    const [a, b] = tablets;
    const link = { id: randomId(), itemResultId: item.id, listInstanceId: list.id, active: 1 };
    await a.syncUp("ItemResultSubListInstance", link);
    const change = async () => {
      await b.syncUp("ItemResultSubListInstance", { ...link, active: 0 });
      await b.syncUp("ListInstance", { ...list, active: 0 });
    };
    // In this order the submission has to bring back both the list and the link. Nobody sends the
    // link as active again, so the server must do that by itself.
    if (order === "before") await change();
    await submit(a, list, { ...item, ...answerOf("a", 4) });
    if (order === "after") await change();
    const later = { deadline: 9000, expireTime: 9999, instanceTitle: "Another", assignedId: "b" };
    await b.syncUp("ListInstance", { ...list, ...later });
    // Read from the list as it was before the submission, since those values have to outlast the
    // later changes.
    const { deadline, expireTime, instanceTitle, assignedId } = list;
    const submitted = { completionTime: 2000, active: 1, deadline, expireTime, instanceTitle, assignedId };
    expect(stored("ListInstance", list.id)).toMatchObject(submitted);
    expect(stored("ItemResultSubListInstance", link.id)).toMatchObject({ active: 1 });
  },
);

test("whoever has read an announcement isn't asked again, also after a wrong answer on another tablet", async () => {
  const { tablets } = await openList();
  const id = randomId();
  const answer = { id, personId: "a", announcementId: id, active: 1 };
  await tablets[0].syncUp("AnnouncementConfirmation", { ...answer, completionTime: 2000 });
  // The later row has no completionTime, yet the earlier one stays. Unlike an answer, a
  // confirmation is merged column by column, so the failed attempt is added to it.
  await tablets[1].syncUp("AnnouncementConfirmation", { ...answer, completionTime: null, failedAttempts: 1 });
  const merged = { completionTime: 2000, failedAttempts: 1 };
  expect(stored("AnnouncementConfirmation", id)).toMatchObject(merged);
});

test("what is submitted of an open list can be changed by whoever knows that it is", async () => {
  const { tablets, item } = await openList();
  const [a, b] = tablets;
  // The list has no completionTime, so the mark alone makes this answer submitted.
  await a.syncUp("ItemResult", { ...item, ...answerOf("a", 4), swept: 1 });
  // This tablet doesn't know of the mark, as its syncedTime is from before, so its answer is late
  // even in an open list.
  await b.syncUp("ItemResult", { ...item, ...answerOf("b", 7) });
  expect(stored("ItemResult", item.id)).toMatchObject(answerOf("a", 4));
  const syncedTime = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  // With the newer syncedTime the tablet is known to have seen the submitted answer, and may
  // change it.
  await b.syncUp("ItemResult", { ...stored("ItemResult", item.id), ...answerOf("b", 8), syncedTime });
  await sendBeside(b, item, "b");
  expect(stored("ItemResult", item.id)).toMatchObject(answerOf("b", 8));
  expect(beside("ItemResultValue", item)).toMatchObject([{ resultId: "b" }]);
});

test("a list that two devices create is one, and keeps what people did in it on either", async () => {
  const { tablets, item: source } = await openList();
  const [a, b] = tablets;
  // Both tablets use the same ids, as they would for one list that each has created without the
  // other.
  const [listId, itemId, linkId, templateId] = [randomId(), randomId(), randomId(), randomId()];
  const [rule] = query("SELECT id FROM RuleAction WHERE type = 0 AND required = 1");
  const create = async (tablet: Tablet, createTime: number, answer: Row = {}, more: Row = {}) => {
    // Without a syncedTime the rows count as new, though the server may already have them from
    // another tablet.
    const times = { createTime, updateTime: createTime, active: 1, syncedTime: null };
    const plan = { isTopLevel: 0, instanceTitle: null, completionTime: null, submitPersonId: null, ...more };
    await tablet.syncUp("ListTemplate", { ...times, id: templateId, title: plan.instanceTitle ?? "" });
    await tablet.syncUp("ListInstance", { ...times, id: listId, listId: templateId, ...plan });
    const open = { resultDouble: null, personId: null, completionTime: null, systemRecorded: null, swept: 0 };
    const { itemTemplateId = null } = source;
    const item = { ...times, id: itemId, listInstanceId: listId, itemTemplateId, ...open, ...answer };
    await tablet.syncUp("ItemResult", item);
    // The link goes last, after the list and its answer, so the server has to settle them again
    // once it learns which item they belong to.
    const link = {
      id: linkId,
      itemResultId: source.id,
      listInstanceId: listId,
      ruleActionId: rule?.id ?? null,
    };
    await tablet.syncUp("ItemResultSubListInstance", { ...times, ...link });
    return item;
  };
  await create(a, 100, answerOf("a", 4));
  // The tablet hears of its own rows first, so that withdrawing them counts as a change and not as
  // another creation.
  const withdrawn = { active: 0, syncedTime: (await a.syncDown(0)).proposedServerTimeStamp ?? 0 };
  await a.syncUp("ItemResultSubListInstance", {
    ...stored("ItemResultSubListInstance", linkId),
    ...withdrawn,
  });
  await a.syncUp("ListInstance", { ...stored("ListInstance", listId), ...withdrawn });

  const before = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  // Marked as recorded by the system, so nobody would miss it: it neither replaces the 4 that a
  // person gave nor brings back the withdrawn list.
  const carriedOver = { resultDouble: 41, completionTime: 200, systemRecorded: 1 };
  const own = await create(b, 200, carriedOver);
  expect(stored("ItemResult", itemId)).toMatchObject({ ...answerOf("a", 4), createTime: 100 });
  for (const [table, id] of [
    ["ListInstance", listId],
    ["ItemResultSubListInstance", linkId],
  ] as const)
    expect(stored(table, id)).toMatchObject({ active: 0, createTime: 100 });
  expect(rowsOfTable((await b.syncDown(before)).data, "ItemResult")).toMatchObject([answerOf("a", 4)]);
  // The tablet repeats its carried-over 41 unchanged, which doesn't count as answering again. Only
  // the assignment is new.
  await b.syncUp("ItemResult", { ...own, assignmentId: "task of b" });
  expect(stored("ItemResult", itemId)).toMatchObject({ ...answerOf("a", 4), assignmentId: "task of b" });

  // Its device takes up the action again, which has to be done, so the answer isn't lost.
  expect((await b.syncUp("ItemResult", { ...own, ...answerOf("b", 5) })).data).toBeUndefined();

  const c = await connectDevice(server.address);
  // What a list is created with is merged too: the title fills an empty one, and a list at the top
  // level stays there, although the next tablet sends isTopLevel 0.
  await create(c, 300, answerOf("c", 7), { isTopLevel: 1, instanceTitle: "Look again" });
  expect(stored("ItemResult", itemId)).toMatchObject(answerOf("c", 7));
  expect(stored("ListTemplate", templateId)).toMatchObject({ title: "Look again" });
  expect(stored("ListInstance", listId)).toMatchObject({ isTopLevel: 1, instanceTitle: "Look again" });

  const d = await connectDevice(server.address);
  // Created and submitted before the server heard of it: this answer is on record and replaces the
  // 7, and the list and its link are active.
  await create(d, 400, { ...answerOf("d", 8), swept: 1 }, { completionTime: 2000, submitPersonId: "d" });
  expect(stored("ItemResult", itemId)).toMatchObject({ ...answerOf("d", 8), swept: 1 });
  expect(stored("ListInstance", listId)).toMatchObject({ completionTime: 2000, active: 1, isTopLevel: 1 });
  expect(stored("ItemResultSubListInstance", linkId)).toMatchObject({ active: 1 });
});

test("a late answer stands in the history with all its choices, also those that it had before", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  // Without a value of its own, the answer consists of its completionTime and the choices in rows
  // of their own.
  const open = { ...item, resultDouble: null };
  await a.syncUp("ItemResult", { ...open, ...answerOf("a", 4), resultDouble: null });
  await sendBeside(a, item, "a");
  await a.syncUp("ItemResultValue", {
    id: randomId(),
    itemResultId: item.id,
    resultId: "dropped",
    active: 1,
  });
  const syncedTime = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  const known = { ...stored("ItemResult", item.id), syncedTime };
  await submit(a, { ...list, syncedTime }, known);

  // Here the 7 only sets the times. The list is submitted, so the answer goes into the history,
  // and the choices sent next must change that entry and not the item.
  await b.syncUp("ItemResult", { ...known, ...answerOf("b", 7), resultDouble: null });
  const dropped = beside("ItemResultValue", item).find(({ resultId }) => resultId === "dropped");
  await b.syncUp("ItemResultValue", { ...dropped, active: 0, syncedTime });
  await sendBeside(b, item, "b");
  expect(historyOf(item).map(({ chosen }) => chosen)).toEqual(expect.arrayContaining(["a", "b"]));
  // Two rows for one entry: the choice "a" was there before and "b" is new. "dropped" is missing,
  // since the tablet took it away, but it still stands in the submitted list.
  expect(historyOf(item)).toHaveLength(2);
  expect(beside("ItemResultValue", item)).toHaveLength(2);
});

test("an answer that comes back when its list is submitted has its choices again", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  await a.syncUp("ItemResult", { ...item, ...answerOf("a", 4), resultDouble: null });
  await sendBeside(a, item, "a");
  const syncedTime = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  const known = { ...stored("ItemResult", item.id), syncedTime };
  const [choice = {}] = beside("ItemResultValue", item);
  await b.syncUp("ItemResult", { ...known, ...answerOf("b", 7), resultDouble: null });
  await b.syncUp("ItemResultValue", { ...choice, active: 0, syncedTime });
  await sendBeside(b, item, "b");

  // Only the list and the answer are sent. The choice and the sensor that the other tablet's
  // answer had pushed out have to come back from what the server kept.
  await submit(a, { ...list, syncedTime }, known);
  expect(beside("ItemResultValue", item)).toMatchObject([{ resultId: "a" }]);
  expect(beside("ItemResultHasPeripheral", item)).toMatchObject([{ peripheralId: "sensor of a" }]);
  expect(historyOf(item)).toMatchObject([{ personId: "b", chosen: "b", peripheralId: "sensor of b" }]);
});

test("the link of a list may come last, over the live line too: it brings the list back, or tells of a lost answer", async () => {
  const { tablets, item, list } = await openList();
  const [a, b] = tablets;
  const action: Row = { ...list, id: randomId(), isTopLevel: 0, syncedTime: null };
  const link = { itemResultId: item.id, listInstanceId: action.id, ruleActionId: randomId(), id: randomId() };
  await a.syncUp("ListInstance", { ...action, active: 0 });
  await a.syncUp("ItemResultSubListInstance", { ...link, active: 0 });
  const syncedTime = (await b.syncDown(0)).proposedServerTimeStamp ?? 0;
  // Only the link is sent as active. The list was stored as inactive and has to follow it.
  await b.syncUp("ItemResultSubListInstance", { ...link, active: 1, syncedTime });
  expect(stored("ListInstance", action.id)).toMatchObject({ active: 1 });

  await a.syncUp("ListInstance", { ...list, active: 0 });
  const below = { ...action, id: randomId() };
  const answer = { ...item, ...answerOf("b", 4), id: randomId(), listInstanceId: below.id, syncedTime: null };
  // The list and its answer arrive while the server can't yet tell that they belong below a
  // deleted list, so the refusal is expected only in the reply to the link.
  await b.syncUp("ListInstance", below);
  await b.syncUp("ItemResult", answer);
  const { data } = await b.syncUp("ItemResultSubListInstance", {
    ...link,
    id: randomId(),
    listInstanceId: below.id,
  });
  expect(data).toMatchObject([{ itemId: answer.id, reason: ANSWER_TO_DELETED }]);
});
