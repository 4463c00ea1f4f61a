import { expect, test, vi } from "vitest";
import { type Locator, page, userEvent } from "vitest/browser";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { dispatchAction } from "../../../core/store/bridge";
import { userLoginDone } from "../../../state/auth/personAuth";
import { failing } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { ana, ben } from "../../../testing/people";

let checklist: Checklist;

const button = (name: string) => page.getByRole("button", { name, exact: true });
const names = () => checklist.writes.map(({ name }) => name);

const counts = (blocked: number, incomplete: number, pending: number, unswept: number) => ({
  listInstanceItemCounts: {
    id: `counts${blocked}${incomplete}${pending}${unswept}`,
    blockedCount: blocked,
    incompleteCount: incomplete,
    pendingCount: pending,
    unsweptCount: unswept,
  },
});
const isChecklist = { shouldHideComplete: true };
const repeats = (repeatType: string) => ({
  ruleAction: { id: repeatType, variables: JSON.stringify({ repeatType }) },
});
/** Any item, for tests in which the items don't matter. */
const items = () => [testItem("any", "CHECKMARK", "Lights are on")];

test.each([
  ["a checklist with something done", { ...isChecklist, ...counts(1, 2, 2, 3) }, "Submit Items", true],
  [
    "a checklist that waits for what must be done",
    { ...isChecklist, ...counts(3, 2, 2, 3) },
    "Submit Items",
    false,
  ],
  ["a checklist with nothing new", { ...isChecklist, ...counts(0, 2, 2, 0) }, "Submit Items", false],
  ["a checklist that is done", { ...isChecklist, ...counts(0, 0, 0, 2) }, "Submit", true],
  [
    "one whose last items another tablet has submitted",
    { ...isChecklist, ...counts(0, 0, 0, 0) },
    "Submit",
    true,
  ],
  [
    "one that comes again",
    { ...isChecklist, ...counts(0, 0, 0, 2), ...repeats("ITEM") },
    "Submit & Repeat",
    true,
  ],
  ["one that does not", { ...isChecklist, ...counts(0, 0, 0, 2), ...repeats("NONE") }, "Submit", true],
  ["a form with a required item open", counts(0, 3, 1, 2), "Submit", false],
  ["a form with only optional items open", counts(0, 2, 0, 2), "Submit", true],
])("%s", async (_name, fields, label, isEnabled) => {
  checklist = openChecklist(items(), fields);
  if (isEnabled) await expect.element(button(label)).toBeEnabled();
  else await expect.element(button(label)).toBeDisabled();
});

test("a form is submitted once it was confirmed", async () => {
  checklist = openChecklist(items(), counts(0, 0, 0, 1));
  await button("Submit").click();
  await button("Cancel").click();
  expect(names()).toEqual([]);
  checklist.answers.submitListItems = failing("disk full");
  await button("Submit").click();
  await page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
  await expect.poll(names).toEqual(["submitListItems"]);
  expect(checklist.writes[0]?.input).toMatchObject({ listInstanceId: checklist.listId });
  await expect.element(page.getByText("The list was not submitted.")).toBeVisible();
  await expect.element(button("Submit")).toBeEnabled();
});

test("a form waits until its stopwatch is stopped, and a checklist goes on with it", async () => {
  const oven = testItem("oven", "STOPWATCH", "Oven", {
    resultDouble: 1,
    itemTemplate: { isRequired: false },
  });
  checklist = openChecklist([oven], counts(0, 1, 0, 1));
  await button("Submit").click();
  await expect.element(page.getByText('A stopwatch is still running: "Oven". Stop it first.')).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  checklist.close();
  checklist = openChecklist([oven], { ...isChecklist, ...counts(0, 1, 0, 1) });
  await button("Submit Items").click();
  await expect.poll(names).toEqual(["submitListItems"]);
});

test("a list inside another one leads back to its item, and does not pass for the whole list", async () => {
  const tell = vi.spyOn(SnackbarManager, "show");
  const sourceItemResult = { id: "source", listInstance: { id: "parent" } };
  checklist = openChecklist(items(), { ...isChecklist, ...counts(0, 0, 0, 1), sourceItemResult });
  checklist.answers.submitListItems = {
    listInstance: { id: checklist.listId, completionTimestamp: 1, sourceItemResult },
  };
  await button("Submit").click();
  await expect.poll(() => checklist.store.history.location.pathname).toBe("/lists/listInstances/parent");
  expect(tell).not.toHaveBeenCalled();
  tell.mockRestore();
});

const withFollowUp = {
  listTemplate: {
    id: "template",
    title: "Opening",
    displayListSummary: 1,
    shouldPromptAdhocOnCompletion: true,
  },
};

test("after the last item come the flagged items, then the offer of another list, then the lists", async () => {
  const flag = { id: "flag", itemFlag: { id: "cold", name: "Too cold", symbol: "C" } };
  const cooler = testItem("cooler", "MEASUREMENT", "Walk-in cooler", { itemResultHasItemFlags: [flag] });
  const below = { id: "below", listTemplate: { id: "prep", title: "Prep" } };
  const prep = testItem("prep", "SUB_LIST", "Prep", { subList: { ...below, itemResults: [] } });
  checklist = openChecklist([cooler, prep], { ...isChecklist, ...counts(0, 0, 0, 1), ...withFollowUp });
  checklist.answers.submitListItems = {
    listInstance: { id: checklist.listId, completionTimestamp: 1 },
  };
  await button("Submit").click();
  await expect.element(page.getByRole("group", { name: "Too cold" })).toBeVisible();
  await page.getByRole("checkbox", { name: "Walk-in cooler" }).click();
  await expect.element(page.getByText("All items reviewed.")).toBeVisible();
  const freezer = testItem("freezer", "MEASUREMENT", "Freezer", { itemResultHasItemFlags: [flag] });
  Object.assign(prep, { subList: { ...below, itemResults: [freezer] } });
  await checklist.changeRows();
  await page.getByRole("checkbox", { name: "Freezer, Prep" }).click();
  await page.getByRole("checkbox", { name: "Walk-in cooler" }).click();
  await expect.element(page.getByText("All items reviewed.")).toBeVisible();
  await button("Continue Button").click();
  await expect
    .element(page.getByText('You completed "Opening". Would you like to create another one?'))
    .toBeVisible();
  await button("NO, THANKS").click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("whoever is signed out at the flagged items leaves the lists to the next person, and no question", async () => {
  checklist = openChecklist(items(), { ...isChecklist, ...counts(0, 0, 0, 1), ...withFollowUp });
  checklist.answers.submitListItems = { listInstance: { id: checklist.listId, completionTimestamp: 1 } };
  await button("Submit").click();
  await expect.element(button("Continue Button")).toBeVisible();
  checklist.signOut();
  await expect.poll(() => checklist.store.history.location.pathname).toBe("/lists/listInstances");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test.each([
  ["a form", {}],
  ["a checklist", isChecklist],
])(
  "one tap saves what is being typed and submits %s, unless the text can't be saved",
  async (kind, fields) => {
    const save = "updateListInstanceFromItemResultsChange";
    const soup = testItem(`soup of ${kind}`, "SHORT_ENTRY", "Soup");
    const open = counts(0, 1, 1, 0);
    checklist = openChecklist([soup], { ...fields, ...open });
    const field = page.getByRole("textbox", { name: "Soup" });
    checklist.answers[save] = failing("disk full");
    await expect.element(button(kind === "a form" ? "Submit" : "Submit Items")).toBeDisabled();
    await field.fill("Tomato");
    await button("Submit").click();
    await expect
      .element(page.getByText("1 answer is not saved yet. It is marked in the list."))
      .toBeVisible();
    expect(names()).toEqual([save]);

    const done = { ...counts(0, 0, 0, 1).listInstanceItemCounts, id: open.listInstanceItemCounts.id };
    checklist.answers[save] = {
      itemResults: [{ id: soup.id, resultText: "Tomato soup", completionTimestamp: 1 }],
      listInstanceItemCounts: done,
    };
    await field.fill("Tomato soup");
    await button("Submit").click();
    if (kind === "a form") await page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
    await expect.poll(names).toEqual([save, save, "submitListItems"]);
  },
);

test("a process that its last answer submits asks nothing more, though the answer came with the tap", async () => {
  const remarks = testItem("remarks", "SHORT_ENTRY", "Remarks", { itemTemplate: { isRequired: false } });
  checklist = openChecklist([remarks], counts(0, 1, 0, 0));
  const listInstance = { id: checklist.listId, completionTimestamp: 1 };
  checklist.saveItems = savingItem(({ resultText }) => ({
    resultText,
    completionTimestamp: 1,
    listInstance,
  }));
  checklist.answers.submitListItems = { listInstance };
  await page.getByRole("textbox", { name: "Remarks" }).fill("Stirred");
  // At once: with the mouse the answer could be saved, and the button gone, before its release.
  (button("Submit").element() as HTMLElement).click();
  await expect.element(page.getByText("List submitted")).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("who gives up the change that they were typing does not submit the list either", async () => {
  const answered = { resultText: "Tomato", completionTimestamp: 1, person: ben };
  checklist = openChecklist([testItem("changed soup", "SHORT_ENTRY", "Soup", answered)], counts(0, 0, 0, 1));
  await page.getByRole("textbox", { name: "Soup" }).fill("Lentils");
  // Not with the mouse: the question would come between its press and its release.
  (button("Submit").element() as HTMLElement).click();
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("textbox", { name: "Soup" })).toHaveValue("Tomato");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(names()).toEqual([]);
});

test("only a manager deletes a list, after a question", async () => {
  checklist = openChecklist(items(), { instanceTitle: "Opening" });
  await button("List options").click();
  await expect.element(page.getByRole("button", { name: "Add note" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Delete list" })).not.toBeInTheDocument();
  await dispatchAction(userLoginDone({ ...ana, isCompanyAdmin: true }));
  await page.getByRole("button", { name: "Delete list" }).click();
  await expect.element(page.getByText(/^Are you sure you want to delete Opening\?/)).toBeVisible();
  await button("Yes, delete").click();
  await expect.poll(names).toEqual(["deleteListInstance"]);
  expect(checklist.writes[0]?.input).toMatchObject({ id: checklist.listId });
});

test("who wrote the note of a list can change it", async () => {
  const written = (author: object) => ({ notes: [{ id: "note", body: "The fryer leaks", author }] });
  checklist = openChecklist(items(), written(ben));
  await button("List options").click();
  await expect.element(button("Add note")).toBeVisible();
  await expect.element(button("Edit note")).not.toBeInTheDocument();
  checklist.close();

  checklist = openChecklist(items(), written(ana));
  await button("List options").click();
  await button("Edit note").click();
  await page.getByRole("textbox", { name: "Note" }).fill("The left fryer leaks");
  await button("Save").click();
  await expect
    .poll(() => checklist.writes)
    .toMatchObject([{ input: { id: "note", body: "The left fryer leaks" } }]);
});

test("a list that holds no score yet shows that of its answers", async () => {
  const scores = (...given: readonly number[]) => ({
    itemTemplate: {
      itemScores: given.map((score, at) => ({ id: `${given.join()}:${at}`, resultDouble: at, score })),
    },
  });
  checklist = openChecklist(
    [
      testItem("clean", "YES_NO", "Is it clean?", { resultDouble: 1, ...scores(0, 3) }),
      testItem("dry", "YES_NO", "Is it dry?", { resultDouble: 0, ...scores(0, 1) }),
    ],
    {
      shouldUseForScoring: true,
      assignedPerson: ana,
      listTemplate: { id: "template", assignedCanSeeScore: true },
    },
  );
  await expect.element(button("Score: 75.00%")).toBeVisible();
});

test.each([
  ["a list", {}],
  ["a process", { listTemplate: { id: "template", listType: "LOG" } }],
])("the time left for %s runs down while it is open", async (_, fields) => {
  const time = stopClock();
  checklist = openChecklist(items(), { deadlineTimestamp: time.now() / 1000 + 15 * 60, ...fields });
  await expect.element(page.getByText("in 15m")).toBeVisible();
  await time.advance(1000);
  await expect.element(page.getByText("in 14m")).toBeVisible();
});

test("missing items are told, not left out", async () => {
  checklist = openChecklist([...items(), null, null]);
  await expect.element(page.getByText("There was a problem fetching 2 items.")).toBeVisible();
  await expect.element(page.getByRole("checkbox")).not.toBeInTheDocument();
  await expect.element(button("Submit")).not.toBeInTheDocument();
  await expect.element(button("Back to all lists")).toBeVisible();
});

const shelves = (done: number) =>
  Array.from({ length: 400 }, (_, at) =>
    testItem(`shelf${at}`, "CHECKMARK", `Shelf ${at}`, at < done ? { completionTimestamp: 1 } : {}),
  );
const shelf = (at: number) => page.getByRole("group", { name: `Shelf ${at}`, exact: true });

/** Where the row is when the first rows are drawn, before anybody can tap them. Null if it isn't among them. */
const findFirstPlace = (row: Locator) =>
  new Promise<number | null>((resolve) => {
    const observer = new MutationObserver(() => {
      if (page.getByRole("group").elements().length === 0) return;
      observer.disconnect();
      resolve(row.query()?.getBoundingClientRect().top ?? null);
    });
    observer.observe(document.body, { childList: true, subtree: true });
  });

test.each([6, 380])("a list opens at item %i from which somebody comes back", async (at) => {
  const firstPlace = findFirstPlace(shelf(at));
  checklist = openChecklist(shelves(0), {}, `?sourceItemResultId=shelf${at}`);
  await expect.element(shelf(at)).toBeInViewport({ ratio: 1 });
  // Within some pixels, as heights are rounded.
  expect(await firstPlace).toBeCloseTo(shelf(at).element().getBoundingClientRect().top, -1);
  await expect.element(shelf(at + 1)).toBeInViewport({ ratio: 1 });
  await expect.element(shelf(at)).toHaveFocus();
});

test("who submits too early is led to what is missing", async () => {
  const tell = vi.spyOn(SnackbarManager, "show");
  checklist = openChecklist(shelves(30), counts(0, 370, 370, 30));
  const tooEarly = button("Show what is missing");
  await expect.element(tooEarly).toBeInTheDocument();
  // Pressed by keyboard: while rows above it are still laid out, the button moves away from a click.
  tooEarly.element().focus();
  await userEvent.keyboard("{Enter}");
  expect(tell).toHaveBeenCalledExactlyOnceWith("370 required items are not done yet.", expect.anything());
  tell.mockRestore();
  await expect.element(shelf(30)).toBeInViewport({ ratio: 1 });
});

test("a list inside another one names its item, its attempts and its way back", async () => {
  checklist = openChecklist(items(), {
    versions: [{ id: "first" }, { id: "second" }, { id: "third" }],
    ruleAction: { id: "rule", isRequired: true },
    sourceItemResult: {
      id: "source",
      listInstance: { id: "parent" },
      itemTemplate: { id: "template", type: "YES_NO", text: "Is the cooler cold?" },
    },
  });
  await expect.element(page.getByRole("button", { name: "Back from Is the cooler cold?" })).toBeVisible();
  await button("Attempts").click();
  const attempts = () =>
    page
      .getByRole("menuitem")
      .elements()
      .map((option) => option.textContent);
  await expect.poll(attempts).toEqual(["3rd attempt—Current", "2nd attempt", "1st attempt"]);
  await userEvent.keyboard("{Escape}");
  await expect.poll(attempts).toEqual([]);
  window.history.back();
  await expect
    .poll(() => checklist.store.history.location)
    .toMatchObject({
      pathname: "/lists/listInstances/parent",
      search: "?sourceItemResultId=source",
    });
});

test.each([
  ["a submitted list shows what was done", { completionTimestamp: 3 }, 2],
  ["an expired list shows what nobody did", { expireTimestamp: 3 }, null],
])("%s about an answer, though the office has withdrawn the rule since", async (_, over, doneTime) => {
  const variables = JSON.stringify({ listTemplateId: "rescue", repeatType: "NONE" });
  const ruleAction = { id: "rule", isRequired: true, variables };
  const answered = { resultDouble: 52, completionTimestamp: 1, person: ana };
  const correctiveActions = [{ id: "raised", completionTimestamp: doneTime, ruleAction }];
  const cooler = testItem("cooler", "MEASUREMENT", "Cooler", { ...answered, correctiveActions });
  checklist = openChecklist([cooler], over, "?mode=REVIEW");
  await expect.element(button("Required action")).toBeVisible();
});

test("an expired list is left with the last person who is signed in", async () => {
  checklist = openChecklist(items(), { expireTimestamp: 1 });
  await expect.element(page.getByRole("checkbox", { name: "Lights are on" })).toBeVisible();
  checklist.signOut();
  await expect.poll(() => checklist.store.history.location.pathname).toBe("/lists/listInstances");
});

test("a list that is gone says so, and on a phone leads back", async () => {
  await page.viewport(390, 844);
  checklist = openChecklist(items());
  checklist.answers.listInstance = null;
  await expect.element(page.getByText("Sorry, record not found.")).toBeVisible();
  await expect.element(button("Back button")).toBeVisible();
  window.history.back();
  await expect.poll(() => checklist.store.history.location.pathname).toBe("/lists/listInstances");
});

test("a list whose data is cleared away while it is open says so, and leads back", async () => {
  checklist = openChecklist(items());
  await expect.element(page.getByRole("checkbox", { name: "Lights are on" })).toBeVisible();
  checklist.answers.listInstance = null;
  await checklist.changeRows();
  await expect.element(page.getByText("This list is no longer there")).toBeVisible();
  await button("Back to the lists").click();
  await expect.poll(() => checklist.store.history.location.pathname).toBe("/lists/listInstances");
});
