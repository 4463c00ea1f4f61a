/*
 * Runs the probe view in a real browser against a test checklist and a driven clock. Each probe
 * test opens a list through a shared helper, which selects the first item and connects a probe,
 * and then feeds in readings as the strings a thermometer would send. What counts is which answers
 * were saved and what the screen says. Readings are in Celsius while the items use Fahrenheit, so
 * 3.0°C is expected as 37.4. The last test needs no readings and opens its list directly.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { getDeviceConfigForName } from "../../../../bluetooth/probes/models";
import {
  pushInteractionValueToHistory,
  setRecordingMinChangeEnabled,
  storeCharacteristicValue,
  storeCurrentProbe,
} from "../../../../bluetooth/state/probeActions";
import { updateItemUuid } from "../../../../items/state/lists";
import { dropStrayTaps } from "../../../../platform/launch/strayTaps.web";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../../testing/checklist";
import { driveClock } from "../../../../testing/clock";
import { newFinger, stayFor } from "../../../../testing/fingers";
import { ana, asManager, ben } from "../../../../testing/people";

// A driven clock, because the way back to the list takes some seconds and would reach into the next test.
const time = driveClock();
const device = getDeviceConfigForName("CA-Probe");
/**
 * The template is set after the spread of "more", so it can't be changed through that argument.
 * Tests that need another template spread the finished item and replace itemTemplate. The maximum
 * of 41°F equals 5°C: readings of 3 or 4 are in range, 7 and 12 are not.
 */
const food = (id: string, text: string, more = {}) =>
  testItem(id, "MEASUREMENT", text, {
    ...more,
    itemTemplate: { unit: "FAHRENHEIT", requireProbe: "OPTIONAL", autoRecordAlways: true, maxValue: 41 },
  });

/**
 * Matches the whole text inside the status region, so that a longer sentence or the same words
 * elsewhere on the page don't count.
 */
const prompt = (text: string) => page.getByRole("status").getByText(text, { exact: true });

/** Opens a list with a probe that has just connected. */
async function measure(items: readonly ReturnType<typeof food>[], list = {}) {
  // The list must hold an item named "Melon", since the helper waits for that text before it goes
  // on.
  const checklist: Checklist = openChecklist(items, list);
  checklist.saveItems = savingItem((answer) => ({ ...answer, completionTimestamp: 1, person: ana }));
  const { store } = checklist;
  await expect.element(page.getByText("Melon")).toBeVisible();
  // Waiting for the prompt makes sure that the probe view is open before the connection is
  // reported. It is returned as well, because a test that leaves the view has to connect again.
  const connect = async () => {
    await expect.element(prompt("TURN ON PROBE")).toBeVisible();
    store.dispatch({ type: "BLE_CONNECTED", payload: { deviceUuid: "probe" } });
    store.dispatch(storeCurrentProbe({ deviceUuid: "probe", device }));
  };
  // Selecting the first item opens the probe view, and only there does the prompt appear that
  // connect waits for.
  store.dispatch(updateItemUuid(items[0]?.id ?? null));
  await connect();
  /** Sends readings of the probe. The mark "Z" says that it has settled. */
  const tell = (...readings: readonly string[]) => {
    // Each reading goes to the store twice, once into the history of interactions and once as the
    // current value of the characteristic.
    for (const reading of readings) {
      store.dispatch(pushInteractionValueToHistory("TEMPERATURE", reading));
      store.dispatch(
        storeCharacteristicValue(device?.interactions.TEMPERATURE?.characteristic ?? "", reading),
      );
    }
  };
  // Extends the checklist itself instead of a copy, so a test that later assigns saveItems
  // replaces the one set above.
  return Object.assign(checklist, { connect, tell });
}

test("one food after the other is measured without a tap, and none for its neighbour", async () => {
  const { store, tell, changes } = await measure([food("melon", "Melon"), food("salad", "Salad")]);
  tell("3.0°C");
  await expect.element(page.getByText("37.4")).toBeVisible();
  await expect.element(page.getByText("Must be below 41°F")).toBeVisible();
  // Without the "Z" the value is shown but not yet recordable, by hand or by itself.
  await expect.element(prompt("STABILIZING")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Record temperature" })).toBeDisabled();

  tell("3.0°CZ");
  const summary = page.getByRole("alert");
  await expect.element(summary.getByText("Melon")).toBeVisible();
  await expect.element(summary.getByText("37.4")).toBeVisible();
  await expect.element(summary.getByText("Recorded")).toBeVisible();
  // The repeated first reading must not be recorded for Salad. The rise from 3 to 16 degrees is
  // what counts as taking the probe out, and it ends the summary without a tap.
  tell("3.0°CZ", "12.0°C", "16.0°C");
  await expect.element(summary).not.toBeInTheDocument();
  await expect.element(prompt("INSERT PROBE")).toBeVisible();
  await expect.element(page.getByText("Salad")).toBeVisible();
  // Falling again and settling at 4.0°C records Salad: 4 × 1.8 + 32 = 39.2.
  tell("12.0°C", "8.0°C", "4.0°CZ");
  await expect.element(summary.getByText("39.2")).toBeVisible();
  // The probe is still in the food by its readings, yet a lost connection has to remove the
  // summary.
  store.dispatch({ type: "BLE_DISCONNECTED", payload: { deviceUuid: "probe" } });
  await expect.element(summary).not.toBeInTheDocument();
  // toMatchObject compares the length of arrays too, so this also proves that nothing was saved
  // twice.
  expect(changes()).toMatchObject([
    { itemResultId: "melon", resultDouble: 37.4 },
    { itemResultId: "salad", resultDouble: 39.2 },
  ]);
});

test("a probe that is still in one food measures no other, though the list was open in between", async () => {
  const { connect, tell, changes } = await measure([food("melon", "Melon"), food("salad", "Salad")]);
  tell("3.0°CZ");
  await page.getByRole("alert").getByRole("button", { name: "Close" }).click();
  await page.getByRole("button", { name: "Go back" }).click();
  await page.getByRole("button", { name: "Salad Probe" }).click();
  // Leaving the view has ended the connection, so the prompt to turn on the probe is there again.
  await connect();
  // The settled value is the one already recorded for Melon. Salad has to refuse it, though the
  // summary was closed by hand and the view opened anew.
  tell("3.0°CZ");
  await expect.element(prompt("REMOVE PROBE")).toBeVisible();
  // Up to 16 degrees and down again: only after this change may the settled 4.0°C count for Salad.
  tell("3.0°CZ", "12.0°C", "16.0°C", "12.0°C", "8.0°C", "4.0°CZ");
  await expect.poll(changes).toMatchObject([{ itemResultId: "melon" }, { resultDouble: 39.2 }]);
});

test("the system's way back leads from the probe to the list", async () => {
  await measure([food("melon", "Melon")]);
  window.history.back();
  await expect.element(page.getByRole("button", { name: "Melon Probe" })).toBeVisible();
});

// The two taller sizes get a title of two lines, the lowest one a single line.
test.each([
  [1280, 800, "For the buffet\nat noon"],
  [1280, 720, "For the buffet\nat noon"],
  [1024, 600, "For the buffet"],
])("on a low tablet of %i by %i all that a probe says is in view", async (width, height, instanceTitle) => {
  await page.viewport(width, height);
  const { tell } = await measure([food("melon", "Melon")], { instanceTitle });
  tell("3.0°C");
  // A ratio of 1 demands that the whole element is in view, not just an edge of it.
  await expect.element(page.getByText("37.4")).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByText("CA-Probe")).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByText("Auto record on")).toBeInViewport({ ratio: 1 });
  const title = page.getByRole("heading", { name: /Melon$/ }).element();
  // Equal heights mean that no part of the title overflows its box and gets cut off.
  expect(title.scrollHeight).toBe(title.clientHeight);
});

test("a food that calls for an action brings the list back, not the next food", async () => {
  const variables = JSON.stringify({ listTemplateId: "too-warm" });
  const rules = [
    { actions: [{ type: "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE", isRequired: true, variables }] },
  ];
  const melon = food("melon", "Melon");
  const checklist = await measure([
    { ...melon, itemTemplate: { ...melon.itemTemplate, rules } },
    food("salad", "Salad"),
  ]);
  // The saved answer comes back with one open action, and this is what has to lead to the list in
  // place of Salad.
  const correctiveActions = [{ id: "action", incompleteCount: 1 }];
  checklist.saveItems = savingItem((answer) => ({ ...answer, correctiveActions }));
  checklist.tell("12.0°CZ");
  await expect.element(page.getByRole("alert").getByText("53.6")).toBeVisible();
  // Passes the seconds that the way back to the list takes. 12.0°C was recorded as 53.6, above the
  // maximum of 41.
  await time.advance(6000);
  await expect.element(page.getByRole("button", { name: "Required action" })).toBeVisible();
});

test("once a food has settled out of range its item takes a press, and people read so", async () => {
  const melon = food("melon", "Melon");
  // Records by itself only under the food safety setting, in place of always.
  const itemTemplate = { ...melon.itemTemplate, autoRecordAlways: false, autoRecordFoodSafety: true };
  const { tell, changes } = await measure([{ ...melon, itemTemplate }]);
  tell("7.0°C");
  await expect.element(page.getByText("Auto record on")).toBeVisible();
  // 7.0°C is 44.6°F and settles above the maximum, which turns automatic recording off for this
  // item. The later 3.0°C is in range but no longer recorded without a press.
  tell("7.0°CZ", "16.0°C", "3.0°CZ");
  await expect.element(page.getByText("Auto record off")).toBeVisible();
  expect(changes()).toEqual([]);
  await page.getByRole("button", { name: "Record temperature" }).click();
  await expect.poll(changes).toMatchObject([{ resultDouble: 37.4 }]);
});

test("a food that the last value has hidden is left out", async () => {
  const checklist = await measure([food("melon", "Melon"), food("salad", "Salad"), food("rice", "Rice")]);
  // One save answers with two records: the value for Melon, and Salad as no longer displayed. The
  // probe then has to pass over Salad and go to Rice.
  checklist.saveItems = async ([melon]) => [
    { id: melon?.itemResultId, resultDouble: melon?.resultDouble },
    { id: "salad", isDisplayed: false },
  ];
  checklist.tell("3.0°CZ");
  await expect.element(page.getByText("Rice")).toBeVisible();
});

test("by itself a thermometer replaces no answer, also none that another tablet has just given", async () => {
  const answered = { resultDouble: 38, completionTimestamp: 1 };
  // Has a value like the others, but one marked as recorded by the system, so the probe may still
  // replace it.
  const carriedOver = food("rice", "Rice", { ...answered, systemRecorded: true });
  const { answers, changeRows, tell, changes } = await measure([
    food("melon", "Melon"),
    food("salad", "Salad"),
    carriedOver,
  ]);
  tell("12.0°C");
  await expect.element(page.getByText("Auto record on")).toBeVisible();
  // Stands for another tablet that answers Melon and Salad while the probe is in use. Rice stays
  // as it was.
  const itemResults = [food("melon", "Melon", answered), food("salad", "Salad", answered), carriedOver];
  answers.listInstance = { ...(answers.listInstance as object), itemResults };
  await changeRows();
  await expect.element(page.getByText("Auto record off")).toBeVisible();
  // In range and settled, which would be recorded at once if Melon had no answer.
  tell("3.0°CZ");
  await expect.element(prompt("PRESS BUTTON TO RECORD")).toBeVisible();
  expect(changes()).toEqual([]);

  await page.getByRole("button", { name: "Record temperature" }).click();
  await expect.element(page.getByText("Rice")).toBeVisible();
  tell("3.0°CZ", "12.0°C", "16.0°C", "12.0°C", "8.0°C", "4.0°CZ");
  // The press replaced Melon's value, Salad was skipped since it has an answer, and Rice was
  // recorded by itself despite its carried-over value.
  await expect.poll(changes).toMatchObject([{ itemResultId: "melon" }, { itemResultId: "rice" }]);
});

test("a cooler that is out of order since an earlier list gets no temperature", async () => {
  // Differs from a carried-over value that may be replaced by isMarkedNA alone. That mark has to
  // win over systemRecorded, so the probe goes from Melon straight to Rice.
  const broken = { completionTimestamp: 1, systemRecorded: true, isMarkedNA: true };
  const { tell, changes } = await measure([
    food("melon", "Melon"),
    food("cooler", "Cooler", broken),
    food("rice", "Rice"),
  ]);
  tell("3.0°CZ");
  await expect.element(page.getByText("Rice")).toBeVisible();
  tell("3.0°CZ", "12.0°C", "16.0°C", "12.0°C", "8.0°C", "4.0°CZ");
  await expect.poll(changes).toMatchObject([{ itemResultId: "melon" }, { itemResultId: "rice" }]);
});

test("the next food's temperature isn't taken for one whose answer another tablet has taken back", async () => {
  const { answers, changeRows, tell, changes } = await measure([
    food("melon", "Melon"),
    food("rice", "Rice"),
  ]);
  // Replaces the rows of the list as a change from another tablet would. An empty object takes
  // Melon's answer back, and Rice is unanswered throughout.
  const answerMelon = async (answer: object) => {
    const itemResults = [food("melon", "Melon", answer), food("rice", "Rice")];
    answers.listInstance = { ...(answers.listInstance as object), itemResults };
    await changeRows();
  };
  tell("21.0°C");
  await answerMelon({ resultDouble: 50, completionTimestamp: 1 });
  await expect.element(page.getByText("Auto record off")).toBeVisible();
  // Settles in Melon, which has an answer by now, so nothing is recorded.
  tell("16.0°C", "8.0°C", "3.0°CZ");
  // The rise to 16 and the fall to 5 degrees are the probe's way into the next food, while the
  // view still shows Melon.
  tell("12.0°C", "16.0°C", "12.0°C", "8.0°C", "5.0°CZ");
  await answerMelon({});
  await time.advance(1000);
  // Melon is open again and 5.0°C has settled, but the value belongs to the next food. It may be
  // recorded only with a press.
  tell("5.0°CZ");
  await expect.element(prompt("PRESS BUTTON TO RECORD")).toBeVisible();
  expect(changes()).toEqual([]);
});

test("a value of another person changes only with a reason, which a press beside the question doesn't end", async () => {
  // The answer belongs to someone other than the person who measures, which is what calls for a
  // reason.
  const answer = { resultDouble: 50, completionTimestamp: 1, person: ben };
  const { tell, changes } = await measure([food("melon", "Melon", answer)]);
  tell("3.0°CZ");
  await page.getByRole("button", { name: "Record temperature" }).click();
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toHaveFocus();
  await time.advance(1000);
  // Presses in the corner of the page, outside the question. The text box must still be there to
  // fill in afterwards.
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await page.getByRole("textbox", { name: "Reason" }).fill("It was in the sun");
  await page.getByRole("button", { name: "Save" }).click();
  await expect.poll(changes).toMatchObject([{ resultDouble: 37.4, auditComment: "It was in the sun" }]);
});

test("where foods may be alike the summary passes by itself, and what is complete is left", async () => {
  const checklist = await measure([food("melon", "Melon")]);
  const { store, tell, listId } = checklist;
  // The save reports the whole list as completed, so dismissing the summary has to leave it.
  checklist.saveItems = savingItem((answer) => ({
    ...answer,
    listInstance: { id: listId, completionTimestamp: 1 },
  }));
  // With this off, the next food needn't differ in temperature, so the probe's leaving can't end
  // the summary and the timer does.
  store.dispatch(setRecordingMinChangeEnabled(false));
  tell("3.0°CZ");
  const summary = page.getByRole("alert");
  await expect.element(summary.getByText("37.4")).toBeVisible();
  // The summary is still there after 4 seconds and gone after 6 in all, which brackets the display
  // time. No new reading arrives in between.
  await time.advance(4000);
  await expect.element(summary).toBeVisible();
  await time.advance(2000);
  await expect.element(summary).not.toBeInTheDocument();
  await expect.poll(() => store.history.location.pathname).toBe("/lists/listInstances");
});

test("where foods may be alike, one value counts for the next food only with a press", async () => {
  const { store, tell, changes } = await measure([food("melon", "Melon"), food("salad", "Salad")]);
  store.dispatch(setRecordingMinChangeEnabled(false));
  tell("3.0°CZ");
  await page.getByRole("alert").getByRole("button", { name: "Close" }).click();
  await expect.element(page.getByText("Salad")).toBeVisible();
  // The same value twice more can't tell whether the probe is in Salad or still in Melon, so it
  // isn't recorded without a press even with the setting off.
  tell("3.0°CZ", "3.0°CZ");
  await expect.element(prompt("PRESS BUTTON TO RECORD")).toBeVisible();
  expect(changes()).toMatchObject([{ itemResultId: "melon" }]);
  await page.getByRole("button", { name: "Record temperature" }).click();
  await expect.poll(changes).toMatchObject([{ itemResultId: "melon" }, { itemResultId: "salad" }]);
});

test("a list that another device has submitted is measured no further", async () => {
  const { answers, changeRows, tell, changes } = await measure([
    food("melon", "Melon"),
    food("salad", "Salad"),
  ]);
  // An unsettled reading, so nothing has been saved when the other device submits the list.
  tell("12.0°C");
  await expect.element(page.getByText("53.6")).toBeVisible();
  answers.listInstance = { ...(answers.listInstance as object), completionTimestamp: 1 };
  await changeRows();
  await expect.element(page.getByText("Probe Measurement")).not.toBeInTheDocument();
  await expect.element(page.getByText("Salad")).toBeVisible();
  // A settled value that arrives after the view has closed must not be saved for either food.
  tell("3.0°CZ");
  expect(changes()).toEqual([]);
});

test("people go back and forth between what is measured, and back to the list", async () => {
  await measure([food("melon", "Melon"), food("salad", "Salad")]);
  await expect.element(page.getByRole("button", { name: "PREV" })).toBeDisabled();
  await page.getByRole("button", { name: "NEXT" }).click();
  await expect.element(page.getByText("Salad")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "NEXT" })).toBeDisabled();
  await page.getByRole("button", { name: "Go back" }).click();
  await expect.element(page.getByText("Melon")).toBeVisible();
});

test("whoever types in place of measuring goes on to what may be typed", async () => {
  const soup = food("melon", "Melon");
  await measure([
    { ...soup, itemTemplate: { ...soup.itemTemplate, manualEntryEnabled: true } },
    food("cooler", "Walk-in cooler"),
    testItem("bread", "NUMBER", "Loaves of bread"),
  ]);
  await page.getByRole("button", { name: "Enter by hand" }).click();
  // The cooler allows no entry by hand, so "Next" has to skip it and open the number item.
  await page.getByRole("button", { name: "Next", exact: true }).click();
  await expect.element(page.getByRole("dialog").getByText("Loaves of bread")).toBeVisible();
});

test("who types on where a food that only a thermometer measures has closed the number pad chooses no other one", async () => {
  // Called before the list opens, so that it is in force for the touches below.
  dropStrayTaps();
  const oysters = food("oysters", "Oysters");
  const checklist = openChecklist([
    testItem("bread", "NUMBER", "Loaves of bread"),
    { ...oysters, itemTemplate: { ...oysters.itemTemplate, probeEnabled: true } },
  ]);
  checklist.signIn(asManager(ana));
  await page.getByRole("button", { name: "Loaves of bread Number type button" }).click();
  // The places are read while the number pad is open. "Next" closes it, and the last two touches
  // have to land where its keys used to be.
  const places = ["3", "1", "Next", "3", "6"].map((name) =>
    page.getByRole("button", { name, exact: true }).element().getBoundingClientRect(),
  );
  const finger = newFinger();
  for (const { x, y } of places) {
    // Leaves a short pause before each touch, like someone who types on without looking.
    stayFor(200);
    await finger.touch(x + 20, y + 20);
    await finger.lift();
  }
  await expect.element(page.getByRole("button", { name: "Select Probe" })).toBeVisible();
  // The touches for 3 and 6 opened nothing, and only the 31 typed before "Next" was saved.
  expect(page.getByRole("dialog").query()).toBeNull();
  expect(checklist.changes()).toMatchObject([{ resultDouble: 31 }]);
});
