/*
 * Checks what an answer changes in the stored lists: the item, the counts of its list, the earlier
 * answers that are kept, the flags, and the items of nested lists. Before each test a location is
 * opened and a list of four items is created, whose id is shared through listId; tests that need
 * other items add templates and create further lists. Answers mostly go in through one helper, and
 * the outcome is then read back from the database or from the returned payload. The tests drive
 * the clock themselves, so stored times can be compared exactly.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { NAType } from "../../database/entities/itemTemplates";
import { driveClock } from "../../testing/clock";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  list,
  Measurement,
  ShortEntry,
  SubList,
  Text,
  YesNo,
} from "../../testing/lists.node";
import {
  context,
  forgetMarks,
  insert,
  leaveLocation,
  marks,
  openLocation,
  PERSON,
  query,
} from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { submitListItems } from "../submission/submitListItems";
import { followReceivedAnswers } from "./followReceivedAnswers";
import { updateItemResults } from "./updateItemResults";

/**
 * Stored times are in seconds, whereas the clock is set in milliseconds, hence the factor of 1000
 * wherever it is moved.
 */
const START = 1_800_000_000;
const time = driveClock(START * 1000);
let listId: string;

beforeEach(async () => {
  await openLocation();
  const template = await addTemplate("opening", [
    { name: "read", type: Text, required: 0 },
    { name: "gas", type: Checkmark },
    { name: "clean", type: YesNo, required: 0 },
    { name: "soup", type: ShortEntry },
  ]);
  // With the deadline at START + 60, an answer at START is on time and one at START + 61 is late.
  listId = await createList(template, { deadlineTimestamp: START + 60 });
  // Drops the marks made so far, so that a test sees only those of its own answers.
  await forgetMarks();
});
afterEach(async () => {
  await leaveLocation();
});

/**
 * The order of the numbers in the assertions below is incomplete, late, on time, unswept.
 */
const counts = async () => {
  const { incompleteCount, lateCount, onTimeCount, unsweptCount } = await list(listId);
  return [incompleteCount, lateCount, onTimeCount, unsweptCount];
};

test.each([
  ["somebody has deleted", "active = 0"],
  ["the server has deleted", "serverDeleted = 1"],
])("a list that %s takes no more answers", async (_, change) => {
  // No WHERE is needed, since the list from the setup is the one under test.
  await dbManager.runWriteQuery(`UPDATE ListInstance SET ${change}`);
  await expect(answer("gas", { resultDouble: 1 })).rejects.toThrow("LIST_GONE");
  await expect(
    submitListItems({ listInstanceId: toGlobalId("ListInstance", listId) }, context),
  ).rejects.toThrow();
  // Both the refused answer and the refused submission must leave no trace: the item is still open
  // and nothing is marked.
  expect([await itemNamed("gas"), await marks()]).toMatchObject([{ completionTime: null }, []]);
});

test("an answer is stored with its person and time, counted and marked", async () => {
  // Three of the four items count. The Text item is left out, while "clean" counts although it
  // isn't required.
  expect(await counts()).toEqual([3, 0, 0, 0]);
  const payload = await answer("gas", { resultDouble: 1 });
  expect(await itemNamed("gas")).toMatchObject({
    resultDouble: 1,
    completionTime: START,
    personId: PERSON,
    isMarkedNA: 0,
  });
  // One of the three open items moves from incomplete to on time, and is unswept as well.
  expect(await counts()).toEqual([2, 0, 1, 1]);
  expect(await list(listId)).toMatchObject({ startTime: START, completionTime: null });
  // The list is marked along with the item because its counts changed too.
  expect(await marks()).toEqual(["ItemResult", "ListInstance"]);
  expect(payload).toMatchObject({
    itemResults: [
      {
        completionTimestamp: START,
        person: { id: PERSON, firstName: "Ana" },
        listInstance: { id: listId, incompleteCount: 2, onTimeCount: 1 },
      },
    ],
    listInstanceItemCounts: {
      id: toGlobalId("ListInstanceItemCounts", listId),
      incompleteCount: 2,
      pendingCount: 1,
      unsweptCount: 1,
    },
  });
});

// The three cases cover values that are easily mistaken for nothing or stored wrongly: the number
// 0, a text with a quote in it, and a mark whose accompanying text "x" must be dropped.
test.each([
  ["no", "clean", { resultDouble: 0 }, { resultDouble: 0, resultText: null, isMarkedNA: 0 }],
  [
    "a text",
    "soup",
    { resultText: "It's tomato" },
    { resultDouble: null, resultText: "It's tomato", isMarkedNA: 0 },
  ],
  ["not applicable", "soup", { resultText: "x", isMarkedNA: true }, { resultText: null, isMarkedNA: 1 }],
])("%s is an answer", async (_, name, change, stored) => {
  await answer(name, change);
  expect(await itemNamed(name)).toMatchObject({ ...stored, completionTime: START, personId: PERSON });
  expect(await counts()).toEqual([2, 0, 1, 1]);
});

test("an answer that is taken back leaves the item open, and one after the deadline is late", async () => {
  await answer("soup", { resultText: "Tomato" });
  // An empty text becomes null in answerOf, so this is no answer: person and completion time go,
  // and the item is counted as incomplete again.
  await answer("soup", { resultText: "" });
  expect(await itemNamed("soup")).toMatchObject({
    resultText: null,
    completionTime: null,
    personId: null,
    swept: 0,
  });
  expect(await counts()).toEqual([3, 0, 0, 0]);
  // One second past the deadline, so the new answer is counted as late although the first one was
  // on time.
  time.set((START + 61) * 1000);
  await answer("soup", { resultText: "Chowder" });
  expect(await counts()).toEqual([2, 1, 0, 1]);
});

test("the same answer again marks the item, but not the list whose counts stay", async () => {
  await answer("soup", { resultText: "Tomato" });
  // The first answer changed the counts and marked the list. Dropping those marks leaves only what
  // the second answer does, and that one finds the item already complete.
  await forgetMarks();
  await answer("soup", { resultText: "Chowder" });
  expect(await marks()).toEqual(["ItemResult"]);
});

// These are the edges of the rule in isItemAudit. Exactly 30 seconds is still a correction, 31 is
// not, and another person's change is kept even after 5 seconds.
test.each([
  ["a correction right after", 30, PERSON, 0],
  ["a change later on", 31, PERSON, 1],
  ["a change by somebody else", 5, idOf("ben"), 1],
])("%s keeps %s s later, by %s, %i old answers", async (_, seconds, personId, audits) => {
  await answer("soup", { resultText: "Tomato" });
  time.set((START + seconds) * 1000);
  const payload = await answer(
    "soup",
    { resultText: "Chowder", auditComment: "Sold out" },
    { ...context, personId },
  );
  const kept = await query(
    "SELECT resultText, personId, auditPersonId, auditComment, completionTime FROM ItemAudit",
  );
  // The kept row joins two people: personId and completionTime belong to the replaced answer,
  // auditPersonId and auditComment to the change that replaced it.
  const old = {
    resultText: "Tomato",
    personId: PERSON,
    auditPersonId: personId,
    auditComment: "Sold out",
    completionTime: START,
  };
  // With zero audits the expected array is empty, so the same assertion also proves that a
  // correction stores nothing.
  expect(kept).toEqual(Array.from({ length: audits }, () => old));
  expect(payload.itemResults[0]?.auditCount).toBe(audits);
});

test("each answer has rows of its own for its values; an audited change keeps the old ones", async () => {
  const options = ["one", "two", "three"].map((name) => toGlobalId("ItemOption", idOf(name)));
  await answer("clean", { resultIds: options.slice(0, 2) });
  // Past the 30 seconds for corrections, so the first pair of values has to be kept.
  time.set((START + 40) * 1000);
  await answer("clean", { resultIds: options.slice(1) });
  const values = await query(
    "SELECT resultId, createTime FROM ItemResultValue WHERE active = 1 ORDER BY rowid",
  );
  // "two" is in both answers, yet its active row must bear the later time. That shows it was
  // written anew and not carried over from the first answer.
  const createTime = START + 40;
  expect(values).toEqual([
    { resultId: idOf("two"), createTime },
    { resultId: idOf("three"), createTime },
  ]);
  const audited = await query("SELECT resultId FROM ItemAuditValue ORDER BY rowid");
  // Compared as sets because the order of the kept values doesn't matter.
  expect(new Set(audited.map(({ resultId }) => resultId))).toEqual(new Set([idOf("one"), idOf("two")]));
});

test("a device that measured is created once and linked, also one without a serial", async () => {
  await addTemplate("line", [{ name: "soupHeat", type: Measurement }]);
  await createList(idOf("line"));
  // The empty object has neither type nor serial. The next answer must find the device that this
  // one created and give it the type 3, not add a second device.
  await answer("soupHeat", { resultDouble: 161, peripheral: {} });
  const payload = await answer("soupHeat", { resultDouble: 162, peripheral: { type: 3 } });
  const [probe, ...others] = await query("SELECT id, name, type FROM Peripheral");
  // The id is taken from the row itself, so only the name, the type and the absence of further
  // rows are really checked.
  expect([probe, others]).toEqual([{ id: probe?.id, name: "No Name", type: 3 }, []]);
  expect(payload.itemResults[0]?.peripheral).toEqual({ id: probe?.id, type: 3 });
  // An answer without a device ends the link by making it inactive; the row itself stays.
  await answer("soupHeat", { resultDouble: 163 });
  expect(await query("SELECT active FROM ItemResultHasPeripheral")).toEqual([{ active: 0 }]);
});

// The trigger aborts updates of ListInstance, so the answer fails once its new counts are to be
// stored. The item must then be as open as before, which holds only if the item, the counts and
// the marks are written together or not at all.
test("a write that fails in the middle leaves the answer, the counts and the marks as they were", async () => {
  await dbManager.runWriteQuery(
    "CREATE TRIGGER full BEFORE UPDATE ON ListInstance BEGIN SELECT RAISE(ABORT, 'disk full'); END",
  );
  await expect(answer("gas", { resultDouble: 1 })).rejects.toThrow("disk full");
  expect(await itemNamed("gas")).toMatchObject({ resultDouble: null, completionTime: null });
  expect(await counts()).toEqual([3, 0, 0, 0]);
  expect(await marks()).toEqual([]);
});

test("marking a sub-list item skips what is open below, and clearing it takes that back; without a mark it clears all", async () => {
  await addTemplate("inner", [
    { name: "innerOpen", type: Checkmark },
    { name: "innerText", type: Text },
  ]);
  await addTemplate("middle", [
    { name: "done", type: Checkmark },
    { name: "innerList", type: SubList, subListTemplateId: idOf("inner") },
  ]);
  await addTemplate("outer", [{ name: "middleList", type: SubList, subListTemplateId: idOf("middle") }]);
  const outer = await createList(idOf("outer"));
  // Reads the counts of the whole tree, the outermost list included, which is why three numbers
  // come back for three nested lists.
  const openBelow = async () =>
    (
      await query(
        "SELECT incompleteCount FROM ListInstance WHERE rootListInstanceId = ? ORDER BY listId",
        outer,
      )
    ).map((row) => row.incompleteCount);
  // Answered before the mark is set, to show that marking the item above leaves existing answers
  // alone.
  await answer("done", { resultDouble: 1 });

  await answer("middleList", { isMarkedNA: true });
  expect(await itemNamed("done")).toMatchObject({ resultDouble: 1, isMarkedNA: 0 });
  expect(await itemNamed("innerOpen")).toMatchObject({ isMarkedNA: 1, completionTime: START });
  // A Text item takes no answer, so the mark passes it by.
  expect(await itemNamed("innerText")).toMatchObject({ isMarkedNA: null, completionTime: null });
  expect(await openBelow()).toEqual([0, 0, 0]);

  // An explicit false takes back just what the mark had skipped. "done" keeps its answer, so the
  // middle list has one open item, its sub-list.
  await answer("middleList", { isMarkedNA: false });
  expect(await itemNamed("done")).toMatchObject({ resultDouble: 1, completionTime: START });
  expect(await openBelow()).toEqual([1, 1, 1]);
  // The item bears no mark at this point, so an empty change clears the answers below it. "done"
  // is now open as well, and the middle list goes from 1 to 2.
  await answer("middleList", {});
  expect(await itemNamed("done")).toMatchObject({ resultDouble: null, completionTime: null });
  expect(await openBelow()).toEqual([1, 2, 1]);
});

// In the second case another list is created between marking the section and clearing it. The same
// items must be open at the end either way.
test.each([
  ["just now", false],
  ["in the list before", true],
])("a section that was out of order %s keeps what people have entered in it since", async (_, isBefore) => {
  await insert("FeatureToggle", [{ uniqueId: "OUT_OF_ORDER", activated: 1 }]);
  await addTemplate("station", [{ name: "cups", type: Checkmark }]);
  await addTemplate("kitchen", [
    { name: "oven", type: YesNo },
    { name: "reason", type: ShortEntry, shownWhen: [{ item: "oven", value: "0" }] },
    { name: "sink", type: ShortEntry },
    { name: "hood", type: ShortEntry },
    { name: "coffee", type: SubList, subListTemplateId: idOf("station") },
  ]);
  await addTemplate("closing", [
    { name: "section", type: SubList, subListTemplateId: idOf("kitchen"), naType: NAType.OutOfOrder },
  ]);
  await createList(idOf("closing"));
  await answer("section", { isMarkedNA: true });
  if (isBefore) await createList(idOf("closing"));
  time.set((START + 40) * 1000);
  // This answer brings up "reason", which is shown only when "oven" is 0 and which nobody has
  // answered yet.
  await answer("oven", { resultDouble: 0 });
  // These marks are set by hand on items that the section's mark had already covered, and must
  // outlast it.
  for (const name of ["sink", "coffee"]) await answer(name, { isMarkedNA: true });
  await answer("section", {});
  const names = ["section", "oven", "reason", "sink", "hood", "coffee", "cups"];
  const items = await Promise.all(names.map(itemNamed));
  const open = names.filter((_name, at) => items[at]?.completionTime === null);
  // "hood" was marked only with the section, so it opens again. "cups" stays complete because it
  // lies below "coffee", which has a mark of its own.
  expect(open).toEqual(["section", "reason", "hood"]);
});

test.each([
  ["just now", false],
  ["in the list before", true],
])(
  "where somebody has opened an item of a section that was out of order %s, clearing the section opens the others that were marked with it, and then takes the answers",
  async (_, isBefore) => {
    await insert("FeatureToggle", [{ uniqueId: "OUT_OF_ORDER", activated: 1 }]);
    await addTemplate("kitchen", [
      { name: "oven", type: Checkmark },
      { name: "sink", type: Checkmark },
      { name: "hood", type: Checkmark },
      { name: "fan", type: Checkmark, naType: NAType.OutOfOrder },
    ]);
    await addTemplate("closing", [
      { name: "section", type: SubList, subListTemplateId: idOf("kitchen"), naType: NAType.OutOfOrder },
    ]);
    const findOpen = async () => {
      const names = ["oven", "sink", "hood", "fan"];
      const items = await Promise.all(names.map(itemNamed));
      return names.filter((_name, at) => items[at]?.completionTime === null);
    };
    await createList(idOf("closing"));
    // The order matters: "fan" gets its own mark before the section does, so clearing the
    // section's mark must not open it.
    for (const name of ["fan", "section"]) await answer(name, { isMarkedNA: true });
    if (isBefore) await createList(idOf("closing"));
    time.set((START + 40) * 1000);
    for (const name of ["oven", "sink"]) await answer(name, { resultDouble: 1 });
    // Answered and then cleared, "sink" is open before the section is, and must stay so.
    await answer("sink", {});
    await answer("section", {});
    // "oven" keeps its answer and "fan" its own mark; "hood" opens because it was marked only with
    // the section.
    expect(await findOpen()).toEqual(["sink", "hood"]);

    // The section's mark is already gone, so this second clear reaches the answer of "oven" and
    // the separate mark of "fan" too.
    await answer("section", {});
    expect(await findOpen()).toEqual(["oven", "sink", "hood", "fan"]);
  },
);

test("a section that was complete before it was marked is complete again by whoever did it, when they did it", async () => {
  await addTemplate("kitchen", [{ name: "oven", type: ShortEntry }]);
  await addTemplate("closing", [{ name: "section", type: SubList, subListTemplateId: idOf("kitchen") }]);
  await createList(idOf("closing"));
  // The only item of the section is answered by another person, which completes the section in
  // that person's name.
  await answer("oven", { resultText: "Off" }, { ...context, personId: idOf("ben") });
  const before = { personId: idOf("ben"), completionTime: START, isMarkedNA: 0 };
  expect(await itemNamed("section")).toMatchObject(before);
  time.set((START + 40) * 1000);
  await answer("section", { isMarkedNA: true });
  // Taking back the mark must restore the earlier person and START, not the person who clears it
  // or the time 40 seconds later.
  await answer("section", {});
  expect(await itemNamed("section")).toMatchObject(before);
});

test("clearing a section keeps what others have answered in it, as clearing each item does", async () => {
  await addTemplate("kitchen", [
    { name: "oven", type: ShortEntry },
    { name: "sink", type: ShortEntry },
    { name: "hood", type: ShortEntry },
    { name: "fan", type: ShortEntry },
  ]);
  await addTemplate("closing", [{ name: "section", type: SubList, subListTemplateId: idOf("kitchen") }]);
  await createList(idOf("closing"));
  const ofBen = { ...context, personId: idOf("ben") };
  // What is marked with the section is nobody's answer to its items.
  await answer("section", { isMarkedNA: true }, ofBen);
  // Takes back another person's mark with a comment, yet the final query must find no earlier
  // answers from this step for the items inside.
  await answer("section", { auditComment: "Open after all" });
  await answer("oven", { resultText: "Off" }, ofBen);
  await answer("sink", { resultText: "Clean" });
  await answer("fan", { isMarkedNA: true }, ofBen);
  // The clock hasn't moved since START, so only a change of person can make an answer worth
  // keeping here.
  await answer("section", { auditComment: "Wrong day" });
  expect(await itemNamed("oven")).toMatchObject({ resultText: null, completionTime: null });
  const kept = await query(
    "SELECT resultText, personId, auditPersonId, auditComment FROM ItemAudit WHERE itemTemplateId <> ?",
    idOf("section"),
  );
  const others = { personId: idOf("ben"), auditPersonId: PERSON, auditComment: "Wrong day" };
  // The first row is the text of "oven", the second the mark on "fan", which has no text. "sink"
  // was answered by the person who now clears it, and "hood" had no answer to keep.
  expect(kept).toEqual([
    { resultText: "Off", ...others },
    { resultText: null, ...others },
  ]);
});

// "fridge", "oven", "hood" and "hob" can raise the flag, but "hood" and "hob" count only while
// they are shown. "many" and "none" are answered from the number of flags raised.
test("an item answers itself from the flags that the others raised, and takes the answer back", async () => {
  const template = await addTemplate("line", [
    { name: "fridge", type: YesNo, itemTemplateFlagConditionSetId: idOf("set") },
    { name: "oven", type: YesNo, itemTemplateFlagConditionSetId: idOf("set") },
    {
      name: "hood",
      type: YesNo,
      itemTemplateFlagConditionSetId: idOf("set"),
      shownWhen: [
        { item: "fridge", value: "0" },
        { item: "oven", value: "0" },
      ],
    },
    { name: "gasOn", type: Checkmark },
    {
      name: "hob",
      type: YesNo,
      itemTemplateFlagConditionSetId: idOf("set"),
      shownWhen: [{ item: "gasOn", value: "1" }],
    },
    { name: "many", type: YesNo, itemTemplateAutoCompleteConditionId: idOf("more") },
    { name: "none", type: YesNo, itemTemplateAutoCompleteConditionId: idOf("equal") },
  ]);
  await insert("ItemFlag", [{ id: idOf("flag"), parentId: idOf("flag"), name: "Broken" }]);
  await insert("ItemTemplateFlagConditionSet", [{ id: idOf("set") }]);
  await insert("ItemTemplateFlagCondition", [
    { id: idOf("no"), itemTemplateFlagConditionSetId: idOf("set"), condition: 2 },
  ]);
  await insert("ItemTemplateFlagConditionHasItemFlag", [
    { itemTemplateFlagConditionId: idOf("no"), itemFlagParentId: idOf("flag") },
  ]);
  const condition = { itemFlagParentId: idOf("flag"), numberOfFlags: 0 };
  // "many" becomes 1 with more than 0 flags and otherwise 0. "none" becomes 0 with exactly 0 flags
  // and otherwise 1. Either stays open while the outcome can still change.
  await insert("ItemTemplateAutoCompleteCondition", [
    { id: idOf("more"), operator: "GREATER_THAN", resultDouble: 1, ...condition },
    { id: idOf("equal"), operator: "EQUAL_TO", resultDouble: 0, ...condition },
  ]);
  const id = await createList(template);
  const answers = async () => [
    (await itemNamed("many")).resultDouble,
    (await itemNamed("none")).resultDouble,
  ];

  const payload = await answer("fridge", { resultDouble: 0 });
  expect(payload.itemResults[0]?.itemResultHasItemFlags).toMatchObject([{ itemFlag: { name: "Broken" } }]);
  expect(payload.itemResults).toHaveLength(2);
  // One flag already settles "more than 0", whatever "oven" brings. "Equal to 0" has to wait,
  // since one of the two shown sources is still open.
  expect(await answers()).toEqual([1, null]);
  await answer("oven", { resultDouble: 1 });
  expect(await answers()).toEqual([1, 1]);
  // Only "gasOn" is left open; "hood" and "hob" are hidden and don't count.
  expect(await list(id)).toMatchObject({ incompleteCount: 1 });
  // Without this answer no flag is left and one source is open again, so neither comparison is
  // settled. Open are now "fridge", "gasOn", "many" and "none".
  await answer("fridge", { resultDouble: null });
  expect(await answers()).toEqual([null, null]);
  expect(await list(id)).toMatchObject({ incompleteCount: 4 });

  // The answer by flags waits for an open item only while that item is shown.
  await answer("gasOn", { resultDouble: 1 });
  await answer("fridge", { resultDouble: 1 });
  // No flag is raised, but "hob" is shown and open, so two of three sources are complete and both
  // answers wait.
  expect(await answers()).toEqual([null, null]);
  // Hides "hob" again, which leaves two complete sources and no flags: "many" becomes 0 and "none"
  // becomes 0.
  await answer("gasOn", {});
  expect(await answers()).toEqual([0, 0]);

  // In a log, an answer from elsewhere changes its own flags and no other item.
  await dbManager.runWriteQuery([
    ["UPDATE ListTemplate SET listType = 'LOG'"],
    ["UPDATE ItemResult SET resultDouble = 0 WHERE itemTemplateId = ?", [idOf("fridge")]],
  ]);
  await followReceivedAnswers([id]);
  expect(await query("SELECT itemFlagId FROM ItemResultHasItemFlag WHERE active = 1")).toHaveLength(1);
  // Counted anew, the one flag would turn both answers into 1, so the zeros show that they were
  // left alone.
  expect(await answers()).toEqual([0, 0]);
});

// The id has the right form but belongs to no stored item. With a single change in the call, the
// failure must reach the caller as a rejection.
test("one change that cannot be saved says so", async () => {
  const itemResultId = toGlobalId("ItemResult", idOf("nothing"));
  const connection = dbManager.connections.write;
  await expect(
    updateItemResults({ itemResults: [{ itemResultId, resultDouble: 1 }] }, context, connection),
  ).rejects.toThrow();
});
