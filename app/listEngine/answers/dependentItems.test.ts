/*
 * Checks that conditional items and formulas follow the answers of their list. The tests with a
 * list build it from templates, give answers through `answer` and look at the returned payload,
 * the stored rows or both. To imitate an answer from another device, a test writes straight into
 * ItemResult, from which nothing follows yet, and then calls `followReceivedAnswers`. Expectations
 * within a test build on each other, since each answer starts from the state that the previous one
 * left.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { driveClock } from "../../testing/clock";
import {
  addTemplate,
  answer,
  Checkmark,
  createList,
  Formula,
  itemNamed,
  list,
  Measurement,
  ShortEntry,
  SubList,
  Text,
} from "../../testing/lists.node";
import { leaveLocation, openLocation } from "../../testing/location.node";
import { idOf } from "../../testing/people";
import { checkMeetsDisplayCondition } from "./dependentItems";
import { followReceivedAnswers } from "./followReceivedAnswers";

/**
 * In seconds, as the rows store it; the clock is driven in milliseconds, hence the factor of 1000
 * wherever it is set.
 */
const NOW = 1_800_000_000;
const time = driveClock(NOW * 1000);

beforeEach(async () => {
  await openLocation();
});
afterEach(async () => {
  await leaveLocation();
});

// The condition's value is text and is compared as a number. "x" becomes NaN, which equals
// nothing, so EQUAL_TO fails and NOT_EQUAL_TO holds. A condition without a value is met even when
// there is no answer, while a missing answer never meets one that has a value.
test.each([
  [6, "GREATER_THAN", "5", true],
  [5, "GREATER_THAN", "5", false],
  [null, "GREATER_THAN", "5", false],
  [null, "GREATER_THAN", null, true],
  [2.5, "EQUAL_TO", "2.5", true],
  [0, "EQUAL_TO", "", true],
  [1, "EQUAL_TO", "x", false],
  [1, "NOT_EQUAL_TO", "x", true],
  [1, undefined, "1", false],
])("an answer of %s, shown when %s %s: %s", (resultDouble, operator, value, isShown) => {
  expect(checkMeetsDisplayCondition({ resultDouble }, operator, value)).toBe(isShown);
  // Without a deciding item the condition counts as met, whatever its operator and value.
  expect(checkMeetsDisplayCondition(null, operator, value)).toBe(true);
});

test("an item comes and goes with the answers that it depends on, keeps its own, and counts only while shown", async () => {
  const warm = { item: "heat", operator: "GREATER_THAN", value: "5" } as const;
  const template = await addTemplate("line", [
    { name: "heat", type: Measurement },
    { name: "checked", type: Checkmark },
    { name: "why", type: ShortEntry, shownWhen: [warm] },
    { name: "both", type: Checkmark, shownWhen: [warm, { item: "checked", value: "1" }] },
    { name: "ever", type: Checkmark, shownWhen: [{ item: "elsewhere", value: "1" }] },
  ]);
  const id = await createList(template);
  // Only "heat" and "checked" count at first; the three items with conditions start hidden.
  expect(await list(id)).toMatchObject({ incompleteCount: 2 });

  const payload = await answer("heat", { resultDouble: 8 });
  // Behind the answered item come "why" and "ever". The condition of "ever" names an item that
  // this list does not have, so it counts as met at the first answer. "both" still waits for
  // "checked".
  expect(payload.itemResults.slice(1)).toMatchObject([{ isDisplayed: true }, { isDisplayed: true }]);
  // Open now: "checked", "why" and "ever".
  expect(payload.listInstanceItemCounts).toMatchObject({ incompleteCount: 3 });
  expect(await list(id)).toMatchObject({ incompleteCount: 3 });
  await answer("checked", { resultDouble: 1 });
  expect(await itemNamed("both")).toMatchObject({ isDisplayed: 1 });

  await answer("why", { resultText: "Door open" });
  // "both" and "ever" are open; "heat", "checked" and "why" are answered.
  expect(await list(id)).toMatchObject({ incompleteCount: 2, onTimeCount: 3 });
  // 4 is not greater than 5, so "why" and "both" hide. The payload still carries the text and the
  // person of "why", because hiding changes only `isDisplayed`.
  const hidden = await answer("heat", { resultDouble: 4 });
  expect(hidden.itemResults[1]).toMatchObject({
    isDisplayed: false,
    resultText: "Door open",
    person: { firstName: "Ana" },
  });
  // "ever" is the one open item left, and the answer of "why" no longer counts while it is hidden.
  expect(await list(id)).toMatchObject({ incompleteCount: 1, onTimeCount: 2 });
  expect(await itemNamed("why")).toMatchObject({ isDisplayed: 0, resultText: "Door open" });
});

test("what a section shows because of its answers goes when the section is cleared", async () => {
  const hot = [{ item: "heat", operator: "GREATER_THAN", value: "5" }] as const;
  await addTemplate("line", [
    { name: "heat", type: Measurement },
    { name: "call", type: Text, shownWhen: hot },
    { name: "why", type: ShortEntry, shownWhen: hot },
  ]);
  await createList(
    await addTemplate("opening", [{ name: "section", type: SubList, subListTemplateId: idOf("line") }]),
  );
  const { listInstanceId } = await itemNamed("heat");
  await answer("heat", { resultDouble: 8 });
  // The open item is "why": "call" is shown too, but a text takes no answer and is not counted.
  expect(await list(String(listInstanceId))).toMatchObject({ incompleteCount: 1, onTimeCount: 1 });
  // A change without any value clears the section, and with it the answers in the list below.
  await answer("section", {});
  // Again one open item, but now it is "heat"; "why" has gone with the answer that showed it.
  expect(await list(String(listInstanceId))).toMatchObject({ incompleteCount: 1, onTimeCount: 0 });
  for (const name of ["call", "why"]) expect(await itemNamed(name)).toMatchObject({ isDisplayed: 0 });
});

test("formulas follow each answer, also through each other; a hidden one holds nothing and counts as 0", async () => {
  // Spaces inside the braces are allowed; the other tests write the placeholder without them.
  const place = (item: string) => `{ ${toGlobalId("ItemTemplate", idOf(item))} }`;
  const template = await addTemplate("batch", [
    { name: "weight", type: Measurement },
    { name: "loss", type: Measurement },
    { name: "third", type: Formula, resultFormula: `(${place("weight")} - ${place("loss")}) / 3` },
    { name: "twice", type: Formula, resultFormula: `${place("third")} * 2 + ${place("third")}` },
    { name: "self", type: Formula, resultFormula: `${place("self")} + 1` },
    { name: "broken", type: Formula, resultFormula: `{x} + ${place("gone")}` },
    {
      name: "label",
      type: Formula,
      formulaOutputFormat: "TEXT",
      resultFormula: `IF(${place("weight")} > 9, "heavy", 7.1 * 3)`,
    },
    {
      name: "hidden",
      type: Formula,
      resultFormula: "5",
      shownWhen: [{ item: "loss", value: "1" }],
    },
    { name: "withHidden", type: Formula, resultFormula: `${place("hidden")} + 1` },
  ]);
  await createList(template);
  const values = () =>
    Promise.all(
      ["third", "twice", "self", "broken", "label", "hidden", "withHidden"].map(async (name) => {
        const { resultDouble, resultText } = await itemNamed(name);
        // Formulas with a number have no text, so only "label" yields its text here.
        return resultText ?? resultDouble;
      }),
    );
  const payload = await answer("weight", { resultDouble: 10 });
  // "loss" has no answer and counts as 0: 10 / 3 is stored as 3.33, and "twice" works with that
  // rounded result, 3.33 * 2 + 3.33 = 9.99. "self" sees itself as 0, so it stays at 1 however
  // often it is worked out. "broken" gives 0.
  expect(await values()).toEqual([3.33, 9.99, 1, 0, "heavy", null, 1]);
  // The hidden formula is recorded like the others, only without a result.
  expect(await itemNamed("hidden")).toMatchObject({ completionTime: NOW, systemRecorded: 1, isDisplayed: 0 });
  // The answered item and all seven formulas, each once, including the hidden one.
  expect(payload.itemResults).toHaveLength(8);

  time.set((NOW + 9) * 1000);
  await answer("loss", { resultDouble: 1 });
  await answer("weight", { resultDouble: -8 });
  // (-8 - 1) / 3 = -3, and -3 * 2 - 3 = -9. As -8 is not above 9, "label" takes the other branch,
  // 7.1 * 3, as text. "hidden" is shown since "loss" became 1, so it gives 5 and "withHidden" 6.
  expect(await values()).toEqual([-3, -9, 1, 0, "21.3", 5, 6]);
  expect(await itemNamed("third")).toMatchObject({ completionTime: NOW + 9 });
});

test("what depends on a formula follows its new result, here and on other devices", async () => {
  const place = (item: string) => `{${toGlobalId("ItemTemplate", idOf(item))}}`;
  const isNot0 = (item: string) => [{ item, operator: "NOT_EQUAL_TO", value: "0" }] as const;
  const id = await createList(
    await addTemplate("stock", [
      { name: "counted", type: Measurement },
      { name: "expected", type: Measurement },
      { name: "why", type: ShortEntry, shownWhen: isNot0("missing") },
      { name: "missing", type: Formula, resultFormula: `${place("expected")} - ${place("counted")}` },
      { name: "cost", type: Formula, resultFormula: "5", shownWhen: isNot0("missing") },
      { name: "total", type: Formula, resultFormula: `${place("cost")} * ${place("missing")}` },
      { name: "approved", type: Checkmark, shownWhen: [{ item: "total", value: "100" }] },
    ]),
  );
  const shown = async () => {
    const names = ["why", "cost", "approved"];
    const rows = await Promise.all(names.map(itemNamed));
    return names.filter((_name, at) => rows[at]?.isDisplayed === 1);
  };
  await answer("expected", { resultDouble: 100 });
  // "missing" is 100 - 0, so "cost" is shown and "total" is 5 * 100 = 500, which is not the 100
  // that "approved" waits for.
  expect(await shown()).toEqual(["why", "cost"]);
  await answer("counted", { resultDouble: 100 });
  expect(await shown()).toEqual([]);
  // "missing" becomes 20, which shows "cost"; then "total" becomes 5 * 20 = 100, which shows
  // "approved". Each step needs the result of the one before, so `follow` takes three rounds.
  await answer("counted", { resultDouble: 80 });
  expect(await shown()).toEqual(["why", "cost", "approved"]);
  // Writes only the number, as if it had been received: "missing" and the items that depend on it
  // are still out of date until the next call.
  await dbManager.runWriteQuery("UPDATE ItemResult SET resultDouble = 100 WHERE itemTemplateId = ?", [
    idOf("counted"),
  ]);
  await followReceivedAnswers([id]);
  expect(await shown()).toEqual([]);
});

// "fee" is shown while "total" is 0, but "total" equals "fee": showing it gives 5, which hides it,
// which gives 0 again. After the even number of rounds, a run ends in the state in which it began.
test("formulas that hide each other come to rest", async () => {
  const place = `{${toGlobalId("ItemTemplate", idOf("fee"))}}`;
  const id = await createList(
    await addTemplate("order", [
      { name: "guests", type: Measurement },
      { name: "fee", type: Formula, resultFormula: "5", shownWhen: [{ item: "total", value: "0" }] },
      { name: "total", type: Formula, resultFormula: place },
    ]),
  );
  await answer("guests", { resultDouble: 1 });
  const before = [await itemNamed("fee"), await itemNamed("total")];
  await followReceivedAnswers([id]);
  // Compares whole rows, times included, so a second run must not write anything.
  expect([await itemNamed("fee"), await itemNamed("total")]).toEqual(before);
});

test("a formula that was marked with its section applies again once something there is answered", async () => {
  const sum = { resultFormula: `{${toGlobalId("ItemTemplate", idOf("heat"))}} * 2` };
  await addTemplate("fridge", [
    { name: "heat", type: Measurement },
    { name: "double", type: Formula, ...sum },
  ]);
  const template = await addTemplate("day", [
    { name: "section", type: SubList, subListTemplateId: idOf("fridge") },
  ]);
  await createList(template);
  await answer("section", { isMarkedNA: true });
  const { listInstanceId } = await itemNamed("double");
  // The only other item there has no answer of its own, so the formula keeps its mark.
  await followReceivedAnswers([String(listInstanceId)]);
  expect(await itemNamed("double")).toMatchObject({ isMarkedNA: 1, resultDouble: null });

  // One real answer in the section lifts the mark of the formula: 4 * 2 = 8.
  const { itemResults } = await answer("heat", { resultDouble: 4 });
  expect(itemResults[1]).toMatchObject({ isMarkedNA: false, resultDouble: 8 });
  expect(await itemNamed("double")).toMatchObject({ isMarkedNA: 0, resultDouble: 8 });
});

test("a formula that follows an answer of another device has the time of that answer, on every device", async () => {
  const weight = `{${toGlobalId("ItemTemplate", idOf("weight"))}}`;
  const template = await addTemplate("batch", [
    { name: "weight", type: Measurement },
    { name: "twice", type: Formula, resultFormula: `${weight} * 2` },
  ]);
  const id = await createList(template);
  await answer("weight", { resultDouble: 1 });
  // The number and its time arrive together; "twice" still holds the result for 1.
  await dbManager.runWriteQuery(
    "UPDATE ItemResult SET resultDouble = 4, updateTime = ? WHERE itemTemplateId = ?",
    [NOW + 5, idOf("weight")],
  );
  // This device's own clock is far ahead of the answer, so using it by mistake would show in the
  // times below.
  time.set((NOW + 60) * 1000);
  await followReceivedAnswers([id]);
  expect(await itemNamed("twice")).toMatchObject({
    resultDouble: 8,
    completionTime: NOW + 5,
    updateTime: NOW + 5,
  });
});
