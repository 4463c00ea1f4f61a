/*
 * Drives corrective actions from the answer down to the stored rows: a test adds a rule to an
 * item, answers the item and then looks at the lists, links and counts that result. The setup
 * gives a test an open location, the one-item template "repair" for rules to open, and an
 * "opening" list with a yes/no item and a measured one. `raisedBy` is the usual way in; it sets
 * the clock, answers, and returns the action that the item now shows, or undefined. Answers that
 * come from other devices are played by changing rows directly and then calling
 * `followReceivedAnswers`, which decides again from what is stored. The clock, the location and
 * `listId` are shared, so the order of the steps within a test matters.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { enums } from "../../graphql/types/enums";
import { driveClock } from "../../testing/clock";
import {
  addRule,
  addTemplate,
  answer,
  Checkmark,
  createList,
  itemNamed,
  list,
  Measurement,
  SubList,
  Text,
  YesNo,
} from "../../testing/lists.node";
import { context, insert, leaveLocation, openLocation, PERSON, query } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { followReceivedAnswers } from "../answers/followReceivedAnswers";
import { changeList } from "../changeList";
import { deleteList } from "../deleteList";
import { callsForCorrectiveAction } from "../items/correctiveActionTriggers";
import { ListInstance } from "../ListInstance";
import { submitListItems } from "../submission/submitListItems";

/**
 * In seconds, as the lists store their times. The driven clock takes milliseconds, hence the
 * factor 1000 wherever it is set.
 */
const NOW = 1_800_000_000;
/**
 * Rules name their list by global id, while rows hold the plain one. That is why expectations
 * compare `listId` with `idOf("repair")` and not with this.
 */
const REPAIR = toGlobalId("ListTemplate", idOf("repair"));
const time = driveClock(NOW * 1000);
/**
 * The top list that a test works on. It is set anew before each test, and the test on clearing a
 * section replaces it with its own.
 */
let listId: string;

beforeEach(async () => {
  await openLocation();
  await addTemplate("repair", [{ name: "fixed", type: Checkmark }]);
  // `clean` serves the yes/no rules and `fridge` the measured ones, where 0 to 5 is in range. The
  // alert query finds a sensor's alert through the zone, so without `sensorZoneId` no alert could
  // count for the fridge.
  const opening = await addTemplate("opening", [
    { name: "clean", type: YesNo },
    { name: "fridge", type: Measurement, minVal: 0, maxVal: 5, sensorZoneId: idOf("zone") },
  ]);
  // The two times differ from each other, so that a corrective action that takes over its parent's
  // times can be checked for both.
  listId = await createList(opening, { deadlineTimestamp: NOW + 60, expireTimestamp: NOW + 90 });
});
afterEach(async () => {
  await leaveLocation();
});

/** Answers an item and gives its present corrective action. */
const raisedBy = async (item: string, resultDouble: number | null, more: object = {}) => {
  // This also turns the clock back where a test has moved it on. Answers given after this call are
  // therefore recorded at NOW + 1 until something sets the clock again.
  time.set((NOW + 1) * 1000);
  const { itemResults } = await answer(item, { resultDouble, ...more });
  return itemResults[0]?.correctiveActions[0];
};
/**
 * Writes the time straight into the row, without going through a submission. NOW is a second
 * before the answers of `raisedBy`, so `settledTimeOf` has to raise it to the list's creation
 * where that is later.
 */
const complete = (id: string | undefined) =>
  dbManager.runWriteQuery("UPDATE ListInstance SET completionTime = ? WHERE id = ?", [NOW, id ?? ""]);

test("a no opens the rule's list, due with its own; a yes withdraws it, and the next no brings it back", async () => {
  await addRule("rule", ["clean"], { listTemplateId: REPAIR }, 1);
  const raised = await raisedBy("clean", 0);
  expect(raised).toMatchObject({ completionTimestamp: null, incompleteCount: 1 });
  expect(await list(String(raised?.id))).toMatchObject({
    listId: idOf("repair"),
    deadline: NOW + 60,
    expireTime: NOW + 90,
    isTopLevel: 0,
    rootListInstanceId: listId,
    createPersonId: PERSON,
    startTime: null,
  });
  // The same answer again must not open a second list: the open one is a candidate in
  // `chooseAction` and is kept.
  expect((await raisedBy("clean", 0))?.id).toBe(raised?.id);

  // The rule is required, yet its list goes, because nobody has begun it.
  expect(await raisedBy("clean", 1)).toBeUndefined();
  expect(await list(String(raised?.id))).toMatchObject({ active: 0 });
  // The link goes inactive together with the list. `chooseAction` recognises a withdrawn list by
  // its link, so without this the next no could not bring it back.
  expect(await query("SELECT active FROM ItemResultSubListInstance")).toEqual([{ active: 0 }]);
  // The parent's times change while the action is withdrawn. The returning list must take the new
  // ones, not those it was opened with.
  const later = { deadline: NOW + 120, expireTime: NOW + 150 };
  await changeList(dbManager.connections.write, listId, later);
  expect((await raisedBy("clean", 0))?.id).toBe(raised?.id);
  expect(await list(String(raised?.id))).toMatchObject({ active: 1, ...later });
  // The two are the opening list and the one repair list, so nothing was opened twice along the
  // way.
  expect(await query("SELECT count(*) AS lists FROM ListInstance WHERE active = 1")).toEqual([{ lists: 2 }]);
});

test("with a corrective action go the lists in its sections", async () => {
  // The action holds a list of its own in a section. Withdrawing just the upper list would leave
  // the lower one active, and the last query would find it.
  await addTemplate("deep", [{ name: "section", type: SubList, subListTemplateId: idOf("repair") }]);
  await addRule("rule", ["clean"], { listTemplateId: toGlobalId("ListTemplate", idOf("deep")) });
  await raisedBy("clean", 0);
  await raisedBy("clean", 1);
  expect(await query("SELECT id FROM ListInstance WHERE active = 1")).toEqual([{ id: listId }]);
});

test.each([
  ["stays when it has to be done", 1, true],
  ["goes when it need not be", 0, false],
])("a begun corrective action %s", async (_, required, stays) => {
  await addTemplate("cleaning", [
    { name: "begun", type: Checkmark },
    { name: "open", type: Checkmark },
  ]);
  await addRule(
    "rule",
    ["clean"],
    { listTemplateId: toGlobalId("ListTemplate", idOf("cleaning")) },
    required,
  );
  const raised = await raisedBy("clean", 0);
  await answer("begun", { resultDouble: 1 });
  // Without an action the left side is undefined, which differs from the first id, so the
  // comparison gives false for the optional rule.
  expect((await raisedBy("clean", 1))?.id === raised?.id).toBe(stays);
  // The answer that called for a begun action is kept, however soon it was changed.
  expect(await query("SELECT resultDouble FROM ItemAudit")).toEqual([{ resultDouble: 0 }]);
});

test.each<[string, string, object]>([
  ["a yes", "clean", { resultDouble: 1 }],
  ["an N/A", "clean", { isMarkedNA: true }],
  ["clearing the answer", "clean", {}],
  ["clearing the section", "kitchen", {}],
])(
  "what %s has taken back returns with the next no, and all that was entered in it",
  async (_, item, change) => {
    await addTemplate("shift", [{ name: "kitchen", type: SubList, subListTemplateId: idOf("opening") }]);
    await addTemplate("cleaning", [
      { name: "begun", type: Checkmark },
      { name: "open", type: Checkmark },
    ]);
    // The rule is not marked as required here. A begun action that has to be done would stay, and
    // there would be nothing to bring back.
    await addRule("rule", ["clean"], { listTemplateId: toGlobalId("ListTemplate", idOf("cleaning")) });
    await createList(idOf("shift"));
    const raised = await raisedBy("clean", 0);
    await answer("begun", { resultDouble: 1 });
    await answer(item, change);
    expect(await list(String(raised?.id))).toMatchObject({ active: 0 });
    // One item answered and one open proves that the old list is back with its contents. A new
    // list would count 0 and 2.
    expect(await raisedBy("clean", 0)).toMatchObject({ id: raised?.id, onTimeCount: 1, incompleteCount: 1 });
    expect(await itemNamed("begun")).toMatchObject({ resultDouble: 1 });
  },
);

test("a measured value never brings back the action of an earlier one", async () => {
  await addRule("rule", ["fridge"], { listTemplateId: REPAIR, ruleConditions: { range1: "OUTSIDE" } });
  const earlier = await raisedBy("fridge", 9);
  await answer("fixed", { resultDouble: 1 });
  await raisedBy("fridge", 3);
  // 9 is outside 0 to 5 and 3 is inside, so the second answer withdraws the action although it was
  // begun. For a yes/no item it would return now; a new measurement gets a new list.
  expect(await raisedBy("fridge", 9)).toMatchObject({ id: expect.not.stringMatching(String(earlier?.id)) });
});

test.each<[string, object]>([
  ["another temperature", { resultDouble: 3 }],
  ["an N/A", { isMarkedNA: true }],
  ["clearing it", {}],
])(
  "a temperature that called for an action stays in the item's history, however soon %s replaces it",
  async (_, change) => {
    await addRule("rule", ["fridge"], { listTemplateId: REPAIR, ruleConditions: { range1: "OUTSIDE" } });
    await raisedBy("fridge", 9);
    const { itemResults } = await answer("fridge", change);
    expect(itemResults[0]).toMatchObject({ auditCount: 1, correctiveActions: [] });
    // These call for nothing, so the first one was only mistyped.
    for (const temperature of [4, 5]) await raisedBy("fridge", temperature);
    // 3, 4 and 5 are all in range, so replacing one by another leaves no trace. The 9 stays
    // because it had called for an action.
    expect(await query("SELECT resultDouble FROM ItemAudit")).toEqual([{ resultDouble: 9 }]);
  },
);

test("a corrective action that somebody has deleted stays so, whatever is answered next", async () => {
  await addRule("rule", ["clean"], { listTemplateId: REPAIR });
  const deleted = await raisedBy("clean", 0);
  // Answering the list's only item makes the new list recognisable below: it has one open item,
  // while the deleted one has none.
  await answer("fixed", { resultDouble: 1 });
  await deleteList(dbManager.connections.write, String(deleted?.id));
  await raisedBy("clean", 1);
  expect(await raisedBy("clean", 0)).toMatchObject({ incompleteCount: 1 });
  // A list that is inactive while its link is still active counts as deleted by somebody, and so
  // as settled. It is not among the withdrawn lists that a later no may bring back.
  expect(await list(String(deleted?.id))).toMatchObject({ active: 0 });
});

test("a corrective action is begun when somebody has answered something in its section, and not by the system", async () => {
  await addTemplate("cleaning", [
    { name: "area", type: SubList, subListTemplateId: idOf("tasks") },
    { name: "rule", type: SubList, subListTemplateId: idOf("rules") },
  ]);
  await addTemplate("rules", [{ name: "read", type: Text }]);
  await addTemplate("tasks", [
    { name: "mop", type: Checkmark },
    { name: "report", type: Checkmark },
  ]);
  await addRule("rule", ["clean"], { listTemplateId: toGlobalId("ListTemplate", idOf("cleaning")) }, 1);
  await raisedBy("clean", 0);
  // Nobody has answered anything yet, so even this required action goes, whatever its section with
  // nothing but a text has recorded.
  expect(await raisedBy("clean", 1)).toBeUndefined();

  const raised = await raisedBy("clean", 0);
  // The item lies one level below the action itself, so looking at the action's own items alone
  // would not show that somebody has begun it.
  await answer("mop", { resultDouble: 1 });
  expect((await raisedBy("clean", 1))?.id).toBe(raised?.id);
});

test("an item is blocked by the corrective action that it shows, and by no other", async () => {
  await addRule("rule", ["clean"], { listTemplateId: REPAIR }, 1);
  const blocked = async () => (await ListInstance.getCounts({ listInstanceId: listId }))?.blocked.count;
  const raised = await raisedBy("clean", 0);
  // Another device opened a second one, as older versions do.
  time.set((NOW + 5) * 1000);
  // Created later than the first action and then linked to the same answer by hand, so that the
  // item has two open lists of one rule.
  const second = await createList(idOf("repair"), { isTopLevel: false });
  const { id: itemResultId } = await itemNamed("clean");
  const link = { listInstanceId: second, itemResultId: String(itemResultId), ruleActionId: idOf("rule") };
  await dbManager.runWriteQuery(ListInstance.attachToItemResult(link));
  await complete(second);
  // The first action is still open, but the item shows the newer one, which is completed. Counting
  // all linked lists would give 1 here.
  expect(await blocked()).toBe(0);

  await dbManager.runWriteQuery("UPDATE ListInstance SET completionTime = NULL WHERE id = ?", [second]);
  await answer("fixed", { resultDouble: 1 });
  await followReceivedAnswers([listId]);
  // Of two open lists of the same rule one is kept, the begun one before the newest. The other is
  // withdrawn, since nobody has entered anything in it.
  expect([await list(String(raised?.id)), await list(second)]).toMatchObject([{ active: 0 }, { active: 1 }]);
  expect(await blocked()).toBe(1);

  // Once the rule is switched off, its open list no longer blocks the item.
  await dbManager.runWriteQuery("UPDATE RuleAction SET active = 0");
  expect(await blocked()).toBe(0);
});

test("clearing a section takes back what its answers called for, apart from what is begun and has to be done", async () => {
  await addTemplate("shift", [{ name: "kitchen", type: SubList, subListTemplateId: idOf("opening") }]);
  await addTemplate("cleaning", [
    { name: "begun", type: Checkmark },
    { name: "open", type: Checkmark },
  ]);
  await addRule("rule", ["clean"], { listTemplateId: toGlobalId("ListTemplate", idOf("cleaning")) }, 1);
  listId = await createList(idOf("shift"));
  // `section` is declared on the next line. That works because it is read when `blocked` is
  // called, which happens after it has been set.
  const blocked = async () => (await ListInstance.getCounts({ listInstanceId: section }))?.blocked.count;
  const section = String((await itemNamed("clean")).listInstanceId);

  await raisedBy("clean", 0);
  const itemResultId = String((await itemNamed("clean")).id);
  // A flag on the answer, to see that clearing the section above takes flags back along with
  // values.
  await insert("ItemResultHasItemFlag", [{ id: idOf("flag"), itemResultId, active: 1 }]);
  expect(await blocked()).toBe(1);
  await answer("kitchen", {});
  expect(await query("SELECT active FROM ItemResultHasItemFlag")).toEqual([{ active: 0 }]);
  expect([await blocked(), (await itemNamed("clean")).resultDouble]).toEqual([0, null]);

  await raisedBy("clean", 0);
  await answer("begun", { resultDouble: 1 });
  await answer("kitchen", {});
  // The action is begun and required, so it outlives the answer that had called for it, and the
  // section stays blocked.
  expect([await blocked(), (await itemNamed("begun")).resultDouble]).toEqual([1, 1]);
});

test.each([
  ["takes that back", "kitchen"],
  ["clears the answer inside", "clean"],
])(
  'of a corrective action that was "not applicable" with its section all is open again once somebody %s, apart from what was answered',
  async (_, cleared) => {
    await addTemplate("shift", [{ name: "kitchen", type: SubList, subListTemplateId: idOf("opening") }]);
    const actions = ["mop", "report"].map((name) => ({ name, type: Checkmark }));
    await addTemplate("cleaning", actions);
    await addRule("rule", ["clean"], { listTemplateId: toGlobalId("ListTemplate", idOf("cleaning")) }, 1);
    await createList(idOf("shift"));
    const markSection = async () => {
      // A second later than the answers of `raisedBy`, so a mark that wrongly replaced an answer
      // would show in its completion time.
      time.set((NOW + 2) * 1000);
      await answer("kitchen", { isMarkedNA: true });
      await answer(cleared, {});
    };

    await raisedBy("clean", 0);
    await markSection();
    // Both items are open again and none counts as done on time: the marks that came down from the
    // section are gone, not just hidden.
    expect(await raisedBy("clean", 0)).toMatchObject({ incompleteCount: 2, onTimeCount: 0 });

    await answer("mop", { resultDouble: 1 });
    await markSection();
    // `raisedBy` had set the clock back, so mop was answered at NOW + 1. Had the mark at NOW + 2
    // touched it, the time would be another.
    expect(await itemNamed("mop")).toMatchObject({ resultDouble: 1, completionTime: NOW + 1 });
    expect(await raisedBy("clean", 0)).toMatchObject({ incompleteCount: 1, onTimeCount: 1 });
  },
);

test("a section that was submitted keeps its answers whatever is marked above it", async () => {
  await addTemplate("shift", [{ name: "kitchen", type: SubList, subListTemplateId: idOf("opening") }]);
  await createList(idOf("shift"));
  await raisedBy("clean", 1);
  // Completes the section alone, while the shift above it stays open and can still be marked.
  await complete(String((await itemNamed("clean")).listInstanceId));
  await answer("kitchen", { isMarkedNA: true });
  await answer("kitchen", {});
  expect(await itemNamed("clean")).toMatchObject({ resultDouble: 1 });
  // The item without an answer is left alone as well: neither the mark nor its removal gives it a
  // completion time.
  expect(await itemNamed("fridge")).toMatchObject({ completionTime: null });
});

test.each([
  ["NONE", false],
  ["ITEM", true],
  [undefined, true],
])("after its completion a rule that repeats %s opens another one: %s", async (repeatType, opens) => {
  await addRule("rule", ["clean"], { listTemplateId: REPAIR, repeatType });
  const first = await raisedBy("clean", 0);
  await complete(first?.id);
  const next = await raisedBy("clean", 0);
  // With NONE, a completed action ends the matter for this item and the first list remains the one
  // shown. A rule that says nothing about repeating behaves like ITEM.
  expect(next?.id !== first?.id).toBe(opens);
  // When the second action is taken back, the completed first one counts again.
  expect((await raisedBy("clean", 1))?.id).toBe(first?.id);
});

test("a follow-up is a list without items, for somebody to plan", async () => {
  await addRule("rule", ["clean"], { isFollowUp: true }, 1);
  const raised = await raisedBy("clean", 0);
  const followUp = await list(String(raised?.id));
  // Unlike an action from a template it takes no times from its parent, although the opening list
  // has both.
  expect(followUp).toMatchObject({ deadline: null, expireTime: null, incompleteCount: 0, isTopLevel: 0 });
  // A follow-up names no template, so one of its own is made, with an empty title and a reference
  // to the item that called for it.
  expect(await query("SELECT * FROM ListTemplate WHERE id = ?", String(followUp.listId))).toMatchObject([
    { title: "", adHoc: 1, plannedCASourceItemTemplateParentId: idOf("clean") },
  ]);
});

/** Has the fridge's sensor give its value. */
const measuredBySensor = async (value: number) => {
  await addRule("rule", ["fridge"], {
    listTemplateId: REPAIR,
    ruleConditions: { range1: "OUTSIDE", range2: "NA" },
  });
  // An alert counts only if a sensor is placed in the item's zone. Without this row the alert
  // query finds nothing.
  await insert("SensorZoneInstance", [{ id: idOf("placed"), sensorZoneId: idOf("zone") }]);
  return raisedBy("fridge", value, { peripheral: { type: 4, uuid: "zone" } });
};
const { TEMPERATURE, TEMPERATURE_SIMULATED, BATTERY } = enums.SensorReadingTypeEnum;
/**
 * Condition and event are joined by the scenario's id. Without `times` the alert has no start and
 * no end, which the query takes as lasting at any time.
 */
const raiseAlert = async (readingType: number, times: object = {}) => {
  const scenarioId = idOf("scenario");
  await insert("ScenarioCondition", [{ id: idOf("condition"), scenarioId, readingType }]);
  await insert("ScenarioEvent", [{ id: idOf("alert"), scenarioId, sensorZoneId: idOf("zone"), ...times }]);
};

// 3 is within 0 to 5, so only an alert on temperature can call for an action there. 9 is out of
// range by itself, whatever the alert is about.
test.each([
  [3, "temperature", TEMPERATURE, true],
  [3, "the temperature of food", TEMPERATURE_SIMULATED, true],
  [3, "its battery", BATTERY, false],
  [9, "its battery", BATTERY, true],
])(
  "a sensor that measures %i degrees, with an alert on %s (%i), calls for an action: %s",
  async (value, _, readingType, isCalledFor) => {
    // The alert must be stored before the answer, because a local answer is judged at once.
    await raiseAlert(readingType);
    expect((await measuredBySensor(value)) !== undefined).toBe(isCalledFor);
  },
);

// The answer is given at NOW + 1. The first alert spans that moment. In the second, `startedTime`
// goes before `startTime`, so it begins at NOW + 60. The third ended at NOW, a second too early.
test.each([
  ["counts, though it is over", { startedTime: NOW, endTime: NOW + 60 }, 1],
  ["that came later doesn't", { startTime: NOW, startedTime: NOW + 60 }, 0],
  ["that was over doesn't", { startedTime: NOW - 60, endTime: NOW }, 0],
])("for an answer that is received or submitted, an alert of its time %s", async (_, times, actions) => {
  // When the value comes in there is no alert yet and 3 is in range, so nothing opens. Only the
  // later check, which looks at the time of the answer, can find one.
  await measuredBySensor(3);
  await raiseAlert(TEMPERATURE, times);
  await followReceivedAnswers([listId]);
  expect(await query("SELECT id FROM ListInstance WHERE isTopLevel = 0 AND active = 1")).toHaveLength(
    actions,
  );
});

test("an action that a sensor's alert has called for stays where nothing is known of the alert", async () => {
  await raiseAlert(TEMPERATURE);
  const raised = await measuredBySensor(3);
  await dbManager.runWriteQuery("DELETE FROM ScenarioEvent");
  // The open list itself is taken as the sign that there was an alert, as long as the value came
  // from a sensor and the check follows received answers.
  await followReceivedAnswers([listId]);
  expect(await list(String(raised?.id))).toMatchObject({ active: 1 });
  // This answer is given here and without a sensor, so the open list proves nothing and 3 alone
  // decides.
  expect(await raisedBy("fridge", 3)).toBeUndefined();
});

test.each([
  ["names no list", {}],
  ["names a list that is not here", { listTemplateId: toGlobalId("ListTemplate", idOf("gone")) }],
  ["is no record", "{"],
])("a rule that %s keeps nobody from answering", async (_, variables) => {
  // The rule is even required. `handleCorrectiveAction` logs a rule for which no list can be
  // opened and goes on, so the answer is still stored.
  await addRule("rule", ["clean"], variables, 1);
  expect(await raisedBy("clean", 0)).toBeUndefined();
  expect(await itemNamed("clean")).toMatchObject({ resultDouble: 0 });
});

test("ranges trigger inside or outside, bounds included", () => {
  // The second range has no upper bound and the third has none at all.
  const ranges = { minVal: 0, maxVal: 5, minVal2: 10, maxVal2: null, minVal3: null, maxVal3: null };
  const triggers = (value: number, range1: string, range2: string, range3?: string) =>
    callsForCorrectiveAction(
      value,
      { type: Measurement, ...ranges },
      { ruleConditions: { range1, range2, range3 } },
    );
  // 0 and 5 are the bounds and belong to the range, so 6 is the first of these values that lies
  // outside.
  expect([0, 5, 6].map((value) => triggers(value, "OUTSIDE", "NA"))).toEqual([false, false, true]);
  expect([9, 10].map((value) => triggers(value, "NA", "INSIDE"))).toEqual([false, true]);
  // A range without bounds has no outside, so even 100 calls for nothing.
  expect(triggers(100, "NA", "NA", "OUTSIDE")).toBe(false);
});

test.each([
  ["required", 1],
  ["optional", 0],
])(
  "a value that a list begins with calls for no %s action until somebody measures it",
  async (_, required) => {
    const submit = (id: string | undefined) =>
      submitListItems({ listInstanceId: toGlobalId("ListInstance", id ?? "") }, context);
    const template = await addTemplate("coolers", [
      { name: "cooler", type: Measurement, maxVal: 5, usePreviousResult: 1 },
      { name: "wiped", type: Checkmark },
    ]);
    await addRule(
      "warm",
      ["cooler"],
      { listTemplateId: REPAIR, ruleConditions: { range1: "OUTSIDE" } },
      required,
    );
    const yesterday = await createList(template);
    // 9 is above the maximum of 5. The action is done and submitted before its list, since a
    // required one that is open would block the item.
    const action = await raisedBy("cooler", 9);
    await answer("fixed", { resultDouble: 1 });
    await submit(action?.id);
    await answer("wiped", { resultDouble: 1 });
    await submit(yesterday);

    time.set((NOW + 86_400) * 1000);
    const openActions = () =>
      query("SELECT id FROM ListInstance WHERE isTopLevel = 0 AND active = 1 AND completionTime IS NULL");
    const today = await createList(template);
    await answer("wiped", { resultDouble: 1 });
    await submit(today);
    expect(await list(today)).toMatchObject({ completionTime: NOW + 86_400 });
    expect(await itemNamed("cooler")).toMatchObject({ resultDouble: 9, systemRecorded: 1 });
    // The new list begins with yesterday's 9, marked as recorded by the system. The query for
    // received and submitted lists reads such a value as none, so it opens nothing.
    expect(await openActions()).toEqual([]);

    await createList(template);
    // The same 9, this time entered by somebody, does call for an action. So it is who recorded
    // the value that decides, not the number.
    await answer("cooler", { resultDouble: 9 });
    expect(await openActions()).toHaveLength(1);
  },
);
