/*
 * Runs the item controls in a browser and checks what they report and show. A test opens a
 * checklist, works its controls by their accessible names, and compares the reported changes or
 * the page with what is expected. The checklist is a shared variable that each opening replaces,
 * so a test sets its own `saveItems` or `people` after opening. Where intervals matter, the clock
 * is stopped and the test moves time itself.
 */
import { flushSync } from "react-dom";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme, lightTheme } from "../../../components";
import { now, onLocalDay } from "../../../core/time";
import { failing, type Fields } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { ana, ben } from "../../../testing/people";

let checklist: Checklist;
/**
 * Gives each item opened through `open` an id of its own, so that nothing remembered by item id,
 * such as an unsaved answer, carries over from the case before.
 */
let count = 0;

const QUESTION = "How is it?";

/** Opens a list with one item, which Ana may have answered already. */
const open = (type: string, { itemTemplate, ...result }: Readonly<Record<string, unknown>> = {}) => {
  count += 1;
  // One result field is enough to make the item answered by Ana. The fields of the case are spread
  // later and win, which is how the stopwatch case sets Ben and no completion. The template is
  // taken out beforehand, so a template alone leaves the item open.
  const answered = Object.keys(result).length > 0 && { completionTimestamp: 1, person: ana };
  checklist = openChecklist([
    testItem(`item${count}`, type, QUESTION, { ...answered, ...result, itemTemplate }),
  ]);
};

const press = (name: string | RegExp) => page.getByRole("button", { name }).click();
/**
 * Names match by substring unless `exact` is set: on a scale up to 10, "1" would fit both 1 and
 * 10.
 */
const choose = (name: string) => page.getByRole("radio", { name, exact: true }).click();
const tick = (name: string) => page.getByRole("checkbox", { name, exact: true }).click();

/**
 * Ids equal the texts, so an expected `resultId` reads like the label that was pressed.
 */
const options = ["Good", "Fair", "Bad"].map((value) => ({ id: value, value, isActive: true }));
const inline = { displayOptionsInline: true, itemOptionSet: { id: "set", itemOptions: options } };

/** The last day of 2026, chosen there. */
const IN_TOKYO = Date.parse("2026-12-31T00:00+09:00") / 1000;

// Each row holds the type, the saved fields, the action and the expected part of the change.
// Choosing the standing answer again takes it back: "No" on a saved 0 gives null, not 0. The Tokyo
// date is 15:00 UTC on 30 December, yet the 31st is expected, since the calendar day counts and
// not the instant.
test.each([
  ["CHECKMARK", { resultDouble: 2 }, () => tick(QUESTION), { resultDouble: 1 }],
  ["CHECKMARK", { resultDouble: 1 }, () => tick(QUESTION), { resultDouble: null }],
  ["YES_NO", { resultDouble: 1 }, () => choose("No"), { resultDouble: 0 }],
  ["YES_NO", { resultDouble: 0 }, () => choose("No"), { resultDouble: null }],
  ["RATING_1_10", {}, () => choose("10"), { resultDouble: 10 }],
  ["RATING_CUSTOM", { itemTemplate: { minValue: 0, maxValue: 3 } }, () => choose("0"), { resultDouble: 0 }],
  ["MULTIPLE_CHOICE", { itemTemplate: inline }, () => choose("Fair"), { resultId: "Fair" }],
  ["DATE", {}, () => press("DONE"), { resultDouble: now().startOf("day").unix() }],
  [
    "DATE",
    { resultDouble: IN_TOKYO },
    () => press("DONE"),
    { resultDouble: onLocalDay("2026-12-31").unix() },
  ],
  // Whoever stops a watch that somebody else has started changes no answer, and needs no reason.
  [
    "STOPWATCH",
    { resultDouble: 1, completionTimestamp: null, person: ben },
    () => press(/Stop/),
    { auditComment: null },
  ],
  ["QR_CODE", { itemTemplate: { calculatedItemFormula: "KEVRA-DEMO-CODE" } }, null, { resultDouble: 1 }],
] as const)("%s with %j", async (type, result, answer, written) => {
  open(type, result);
  // These two are answered behind a button in the row, which has to be pressed first. The code has
  // no further action: opening it is enough for a result of 1.
  if (type === "DATE" || type === "QR_CODE") await press(new RegExp(QUESTION));
  await answer?.();
  // `toMatchObject` lets a change carry more fields but compares the length of the array, so a
  // second change would not match.
  await expect.poll(checklist.changes).toMatchObject([written]);
});

test.each([
  ["CHECKMARK", {}, () => tick(QUESTION), [{ resultDouble: 1 }, { resultDouble: null }]],
  ["YES_NO", {}, () => choose("Yes"), [{ resultDouble: 1 }, { resultDouble: null }]],
  ["RATING_1_5", { resultDouble: 4 }, () => choose("4"), [{ resultDouble: null }, { resultDouble: 4 }]],
  ["STOPWATCH", {}, () => press(/timer|Stop/), [{ itemCompletionTimestamp: null }, { resultDouble: 1000 }]],
])("of two quick taps on the same answer to a %s one counts", async (type, result, answer, written) => {
  const time = stopClock();
  open(type, result);
  // Hands the written value back as the saved one, so that a later tap meets it and can take it
  // back.
  checklist.saveItems = savingItem(({ resultDouble }) => ({ resultDouble }));
  // Taps fall at 0, 80, 500 and 1000 ms. Two changes are expected from the four, and the
  // stopwatch's result of 1000 shows that they belong to the first and the last tap.
  for (const milliseconds of [80, 420, 500]) {
    await answer();
    await time.advance(milliseconds);
  }
  await answer();
  await expect.poll(checklist.changes).toMatchObject(written);
});

test("each of several ratings counts, however fast they follow", async () => {
  stopClock();
  open("RATING_1_5");
  checklist.saveItems = savingItem(({ resultDouble }) => ({ resultDouble }));
  // The clock stands still, so these follow at once. They still count, the second 3 included,
  // because each differs from the rating just before it.
  for (const rating of ["3", "4", "3"]) await choose(rating);
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultDouble: 3 }, { resultDouble: 4 }, { resultDouble: 3 }]);
});

// One inactive choice is simply left out. When all are inactive they are all offered again, since
// the question would otherwise have nothing to choose.
test.each([
  { deleted: ["Fair"], offered: ["Good", "Bad"] },
  // A list from before the office changed its question.
  { deleted: ["Good", "Fair", "Bad"], offered: ["Good", "Fair", "Bad"] },
])("without the choices $deleted people choose among $offered", async ({ deleted, offered }) => {
  const itemOptions = options.map((option) => ({ ...option, isActive: !deleted.includes(option.id) }));
  open("MULTIPLE_CHOICE", { itemTemplate: { ...inline, itemOptionSet: { id: "set", itemOptions } } });
  const radios = page.getByRole("radio");
  await expect
    .poll(() => radios.elements().map((radio) => radio.getAttribute("aria-label")))
    .toEqual(offered);
});

test("a scale has as few rows as fit, equally long, also when the device is turned", async () => {
  const countInRows = () => {
    const tops = page
      .getByRole("radio")
      .elements()
      .map((number) => number.getBoundingClientRect().top);
    // Numbers with the same top edge form a row, so 20 numbers in two rows of ten give [10, 10].
    return [...new Set(tops)].map((top) => tops.filter((other) => other === top).length);
  };
  await page.viewport(800, 1280);
  open("RATING_CUSTOM", { itemTemplate: { minValue: 1, maxValue: 20 } });
  await expect.poll(countInRows).toEqual([10, 10]);
  // Only the window changes here. The list isn't opened again, so the scale has to rearrange
  // itself while it is shown.
  await page.viewport(1280, 800);
  await expect.poll(countInRows).toEqual([20]);
});

test("a tick stands only in a box that is ticked", async () => {
  // A locator looks for its element at the time of use, so it can be made before the list is
  // opened and serves the second list too.
  const box = page.getByRole("checkbox", { name: QUESTION });
  open("CHECKMARK");
  await expect.element(box).toBeEmptyDOMElement();
  // Without this, two boxes with the same name could be on the page and the locator would be
  // ambiguous.
  checklist.close();
  open("CHECKMARK", { resultDouble: 1 });
  await expect.element(box).not.toBeEmptyDOMElement();
});

test("a submitted list tells a broken machine from one that nobody looked at", async () => {
  // Both machines carry the same mark and `naType`; only the times differ. The oven was completed
  // at 5, when it was last updated. The mixer was last updated at 1 but completed at 9, together
  // with the list, so it counts as not looked at and shows "N/A".
  const machine = (name: string, updateTimestamp: number, completionTimestamp: number) =>
    testItem(name, "CHECKMARK", name, {
      isMarkedNA: true,
      updateTimestamp,
      completionTimestamp,
      itemTemplate: { naType: "OUT_OF_ORDER" },
    });
  checklist = openChecklist([machine("Oven", 5, 5), machine("Mixer", 1, 9)], { completionTimestamp: 9 });
  const row = (name: string) => page.getByRole("group", { name });
  await expect.element(row("Oven").getByText("Out of order")).toBeVisible();
  await expect.element(row("Mixer").getByText("N/A")).toBeVisible();
});

test.each([
  ["NUMBER", { resultDouble: 12.5 }, "12.5"],
  ["TEXT", { resultText: "Full" }, "Full"],
  ["DATE", { resultDouble: 0 }, "0"],
])("a formula with a result of the kind %s names its items", async (formulaOutputFormat, result, shown) => {
  const named = (id: string, text: string) =>
    testItem(id, "NUMBER", text, { itemTemplate: { parentId: id } });
  // Braces hold references to items. `w` and `h` are in the list and appear by their questions;
  // `gone` matches no item and stays as its bare key.
  const itemTemplate = { formulaOutputFormat, resultFormula: "{w}*{h}/{gone}" };
  checklist = openChecklist([
    named("w", "Width"),
    named("h", "Height"),
    testItem("area", "FORMULA", "Area", { ...result, itemTemplate }),
  ]);
  // The button's name includes the result, so this checks the formatting as well: a result of 0
  // with the format DATE has to read "0", not a day.
  await press(`Area ${shown}`);
  await expect.element(page.getByText("Width*Height/gone")).toBeVisible();
});

test("every kind of item can be read in light and dark, open and answered", async () => {
  const flag = { id: "flag", itemFlag: { id: "hot", symbol: "!", color: "B91C1C" } };
  const answers = {
    CHECKMARK: { resultDouble: 1 },
    YES_NO: { resultDouble: 0, itemResultHasItemFlags: [flag] },
    RATING_1_10: { resultDouble: 9 },
    MULTIPLE_CHOICE: { resultItemOption: options[0], itemTemplate: inline },
    SHORT_ENTRY: { resultText: "Full" },
    FREE_RESPONSE: { resultText: "Full" },
    MEASUREMENT: { resultDouble: 38 },
    NUMBER: { resultDouble: 38 },
    DATE: { resultDouble: 1 },
    TIME: { resultDouble: 1 },
    STOPWATCH: { resultDouble: 90 },
    EMPLOYEE: { resultPerson: ben },
    QR_CODE: { resultDouble: 1 },
    SIGNATURE: { resultText: "[[[91,8],[459,192]]]" },
    PHOTO: {},
    SUB_LIST: {},
    FORMULA: { resultDouble: 12 },
  };
  const kinds = Object.entries<Readonly<Record<string, unknown>>>(answers);
  // Each kind appears twice, once open and once answered by Ana, because the two states are drawn
  // differently.
  checklist = openChecklist([
    testItem("title", "SUBTITLE", "All of them"),
    ...kinds.flatMap(([type, { itemTemplate, ...answer }]) => [
      testItem(`${type}-open`, type, `${type} open`, { itemTemplate }),
      testItem(type, type, `${type} answered`, {
        ...answer,
        completionTimestamp: 1,
        person: ana,
        itemTemplate,
      }),
    ]),
  ]);
  // Makes room for all the rows at once. Waiting for the last of them then keeps the check from
  // starting on a list that is only partly drawn.
  checklist.place.style.height = "5000px";
  await expect.element(page.getByText("FORMULA answered")).toBeInTheDocument();
  for (const theme of [lightTheme, darkTheme]) {
    // Puts the theme on the page before the next line runs; otherwise the check could still see
    // the colours of the previous one.
    flushSync(() => checklist.show(theme));
    expect(await findFlaws(checklist.place)).toEqual([]);
  }
});

test("a person is found by a part of the name, and shown as lists are sorted", async () => {
  open("EMPLOYEE");
  const people = [ana, ben].map((person) => ({ ...person, isActive: true, roles: [{ id: "cook" }] }));
  // The inactive entry has Ben's name as well. If it were offered, "Ben Adler" would fit two
  // buttons and the press below would fail.
  checklist.answers.people = [...people, { ...ben, id: "gone", isActive: false }];
  checklist.saveItems = savingItem(() => ({ resultPerson: { id: ben.id }, completionTimestamp: 1 }));
  await press(/Select Person/);
  await press("Search");
  await expect.element(page.getByRole("searchbox")).toHaveFocus();
  // Matches "Ben Adler" across the space and regardless of case, so the search has to run over the
  // whole name.
  await userEvent.keyboard("N AD");
  await press("Ben Adler");
  await expect.poll(checklist.changes).toMatchObject([{ resultId: ben.id }]);
  await expect.element(page.getByRole("button", { name: /Adler, Ben/ })).toBeVisible();
});

test("a submitted list goes on to name people who have left, and an open one asks for somebody else", async () => {
  checklist = openChecklist([
    testItem("lead", "EMPLOYEE", "Who leads?", { resultPerson: ben, completionTimestamp: 1 }),
  ]);
  // Ben is missing from the people now, while the saved answer still holds him. The open list must
  // ask for a person again; once the list has a completion time, his name must come back.
  checklist.answers.people = [{ ...ana, isActive: true, roles: [{ id: "cook" }] }];
  await checklist.changeRows();
  await expect.element(page.getByRole("button", { name: "Who leads? Select Person" })).toBeVisible();
  Object.assign(checklist.answers.listInstance as Fields, { completionTimestamp: 1 });
  await checklist.changeRows();
  await expect.element(page.getByRole("button", { name: "Who leads? Adler, Ben" })).toBeVisible();
});

test("people who could not be read are not taken for nobody", async () => {
  open("EMPLOYEE");
  // A failed read has to end in an error with a way to retry. An empty choice would look as if the
  // location had no staff.
  checklist.answers.people = failing("disk I/O error");
  await press(/Select Person/);
  await expect.element(page.getByText("Something went wrong")).toBeVisible();
  checklist.answers.people = [{ ...ben, isActive: true, roles: [{ id: "cook" }] }];
  await press("Retry");
  await expect.element(page.getByRole("button", { name: "Ben Adler" })).toBeVisible();
});

/** Milliseconds after the last tap until a choice is saved. */
const PAUSE = 1000;

test("ticks gather into one answer, and one made while it is saved is not lost", async () => {
  open("MULTIPLE_CHOICE", { itemTemplate: { ...inline, isMultiResult: true } });
  const time = stopClock();
  const saved = deferred<readonly Fields[]>();
  // The save stays pending until the test resolves it, which leaves time for a tick in between.
  checklist.saveItems = () => saved.promise;
  await tick("Good");
  await tick("Fair");
  await time.advance(PAUSE);
  await expect.poll(checklist.changes).toMatchObject([{ resultIds: ["Good", "Fair"] }]);
  await tick("Bad");
  // The reply knows only Good and Fair, but the tick on Bad made meanwhile must survive it.
  // Unticking Good then leaves Fair and Bad.
  saved.resolve([{ id: `item${count}`, resultItemOptions: [{ id: "Good" }, { id: "Fair" }] }]);
  await tick("Good");
  await time.advance(PAUSE);
  await expect.poll(() => checklist.changes().at(1)).toMatchObject({ resultIds: ["Fair", "Bad"] });
  // The poll above looks only at the second change; this rules out a third.
  expect(checklist.changes()).toHaveLength(2);
});

test("ticks on a colleague's answer go on from what stands there, and need one reason until they are saved", async () => {
  const chosen = (ids: readonly string[]) => ({ resultItemOptions: ids.map((id) => ({ id })) });
  const item = (...ids: readonly string[]) =>
    testItem("shared", "MULTIPLE_CHOICE", QUESTION, {
      ...chosen(ids),
      completionTimestamp: 1,
      person: ben,
      itemTemplate: { ...inline, isMultiResult: true },
    });
  checklist = openChecklist([item("Good")]);
  // The saved answer now belongs to Ana, which is why the last tick is expected to carry no
  // reason.
  checklist.saveItems = savingItem(({ resultIds }) => ({ ...chosen(resultIds as string[]), person: ana }));
  const time = stopClock();
  await tick("Good");
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toHaveFocus();
  const list = checklist.answers.listInstance as Fields;
  // Ben's answer gains Bad while the reason is being typed. The tick made earlier means "remove
  // Good", so applied to Good and Bad it must leave Bad.
  checklist.answers.listInstance = { ...list, itemResults: [item("Good", "Bad")] };
  await checklist.changeRows();
  await userEvent.keyboard("Sold out");
  await press("Save");
  await time.advance(PAUSE / 2);
  // Comes half a pause after the reason was given, so Fair joins the change still waiting, and
  // both go out as one under the same reason.
  await tick("Fair");
  await time.advance(PAUSE);
  await tick("Bad");
  await time.advance(PAUSE);
  await expect.poll(checklist.changes).toMatchObject([
    { resultIds: ["Bad", "Fair"], auditComment: "Sold out" },
    { resultIds: ["Fair"], auditComment: null },
  ]);
});

test("ticks that were about to be saved do not come back once the answer is cleared", async () => {
  open("MULTIPLE_CHOICE", { itemTemplate: { ...inline, isMultiResult: true } });
  const time = stopClock();
  await tick("Good");
  await press("Item menu button");
  await page.getByRole("menuitem", { name: "Clear" }).click();
  // Clearing is reported at once, without waiting for the pause. The pause then passes below to
  // show that the pending tick was dropped.
  await expect.poll(() => checklist.changes()).toHaveLength(1);
  await time.advance(PAUSE);
  expect(checklist.changes().flatMap(({ resultIds }) => resultIds ?? [])).toEqual([]);
  await expect.element(page.getByRole("checkbox", { name: "Good" })).not.toBeChecked();
});

test("a text is saved when its field is left, and again after the answer was cleared", async () => {
  open("SHORT_ENTRY");
  // A clear reports no `resultText`, so the default of null stands in for it, and `&&` passes that
  // null on as the completion time.
  checklist.saveItems = savingItem(({ resultText = null }) => ({
    resultText,
    completionTimestamp: resultText && 1,
  }));
  const field = page.getByRole("textbox", { name: QUESTION });
  const write = async () => {
    await field.fill("ok");
    await userEvent.tab();
  };
  await write();
  // Clearing has to start from a saved answer, so the first write must be finished.
  await expect.element(field).not.toHaveAttribute("aria-busy", "true");
  await press("Item menu button");
  await page.getByRole("menuitem", { name: "Clear" }).click();
  await expect.element(field).toHaveValue("");
  // Writes the very same text again: a control that compared it with its last written text would
  // skip this save.
  await write();
  await expect.poll(checklist.changes).toMatchObject([{ resultText: "ok" }, {}, { resultText: "ok" }]);
});
