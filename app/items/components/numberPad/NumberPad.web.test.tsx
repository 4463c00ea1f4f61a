/*
 * Drives the number pad through whole checklists in a browser. A list is opened with fresh item
 * ids, buttons are pressed by their accessible names, and the result is read from the page or from
 * the changes that were sent for saving. The checklist and the counter are shared by the module,
 * so a test has to open its own list before it presses anything. Replacing saveItems holds back,
 * refuses or extends an answer, and signing people in and out shows to whom a typed number
 * belongs.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { nowInSeconds } from "../../../core/time";
import { addToast } from "../../../core/toaster";
import { clock } from "../../../platform/clock";
import { pressWithEachFinger } from "../../../platform/launch/overlappingTaps.web";
import { failing, type Fields } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { newFinger } from "../../../testing/fingers";
import { ana, asManager, ben } from "../../../testing/people";
import { separatePresses } from "../../../testing/presses";

pressWithEachFinger();
separatePresses();

let checklist: Checklist;
/**
 * Goes up with each opened list and ends the item ids, so that no id returns in a later test.
 * Expectations build the same ids from its current value.
 */
let count = 0;

/** Opens a list with a freezer's temperature, followed by a number. */
const open = (freezer: Readonly<Record<string, unknown>> = {}) => {
  count += 1;
  const itemTemplate = {
    unit: "FAHRENHEIT",
    manualEntryEnabled: true,
    requireProbe: "NOT_ALLOWED",
    maxValue: 0,
  };
  // Fields in freezer win over the defaults. An itemTemplate given there replaces the whole
  // template instead of being merged into it, so such a test has to name the unit again.
  checklist = openChecklist([
    testItem(`freezer${count}`, "MEASUREMENT", "Freezer", { itemTemplate, ...freezer }),
    testItem(`bread${count}`, "NUMBER", "Loaves of bread"),
  ]);
  // Each saved answer comes back as completed by Ana. A test that needs another outcome must
  // assign saveItems after open(), or this line would overwrite it.
  checklist.saveItems = savingItem((answer) => ({ ...answer, completionTimestamp: 1, person: ana }));
};
/**
 * Clicks one button after the other. The exact match keeps "Record" from also finding "Record &
 * Next", and "1" from finding longer names with a 1 in them.
 */
const press = async (...names: readonly string[]) => {
  for (const name of names) await page.getByRole("button", { name, exact: true }).click();
};
/**
 * A locator searches anew at each use, so this constant works for whichever pad is open at the
 * time.
 */
const display = page.getByRole("dialog").getByRole("status");

test("a freezer and what comes after it are answered in one go", async () => {
  open();
  await press("Freezer Manual Input");
  await expect.element(page.getByText("Must be below 0°F")).toBeVisible();
  await press("minus", "1", "8");
  await expect.element(display).toHaveTextContent("-18");
  await press("Record & Next");
  await expect.element(page.getByRole("dialog").getByText("Loaves of bread")).toBeVisible();
  // The bread ends the list, so hasNext is false and there is nothing to lead on to.
  await expect.element(page.getByRole("button", { name: "Next", exact: true })).toBeDisabled();
  await userEvent.keyboard("12{Enter}");
  await expect.element(page.getByRole("button", { name: "Loaves of bread 12" })).toBeVisible();
  // The focus returns to the freezer, from which the pad was opened, although the last number was
  // typed for the bread.
  await expect.element(page.getByRole("button", { name: "Freezer -18 °F" })).toHaveFocus();
  expect(checklist.changes()).toMatchObject([
    { itemResultId: `freezer${count}`, resultDouble: -18 },
    { itemResultId: `bread${count}`, resultDouble: 12 },
  ]);
  // Enter records the number, and doesn't press the button that then gets the focus back.
  await press("Loaves of bread 12", "1", "5");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("button", { name: "Loaves of bread 15" })).toHaveFocus();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a number from a keyboard is read as a whole, and one that can be read in two ways is asked for again", async () => {
  open();
  await press("Loaves of bread Number type button");
  // A single comma before three digits may group thousands or mark decimals, so nothing is
  // recorded and both readings are offered.
  await userEvent.keyboard("1,250{Enter}");
  await expect.element(page.getByText("Not clear. Type 1250 or 1.25.")).toBeVisible();
  expect(checklist.changes()).toEqual([]);
  // The refused text is still there, so typing goes on to "1,250.5". The point now settles that
  // the comma groups thousands, which gives 1250.5.
  await userEvent.keyboard(".5{Enter}");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 1250.5 }]);
});

test("a press beside the pad closes it, but not while a newly typed number stands there", async () => {
  await page.viewport(1280, 800);
  const time = stopClock();
  const pressBeside = async () => {
    await time.advance(1000);
    await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  };
  open({ resultDouble: 384 });
  await press("Freezer 384 °F");
  // The pad shows 384, but that is the saved value and nobody typed it, so nothing can get lost by
  // closing.
  await pressBeside();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  // The first key replaces the saved 384, so the pad holds 38 and not 38438. From then on a press
  // beside it is ignored.
  await press("Freezer 384 °F", "3", "8");
  await pressBeside();
  await expect.element(display).toHaveTextContent("38");
  // Close is meant, unlike a press beside the pad: it drops the 38, and nothing is saved.
  await press("Close");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(checklist.changes()).toEqual([]);
});

test("a number that could not be saved stays with its item", async () => {
  open();
  checklist.saveItems = failing("disk full");
  await press("Freezer Manual Input", "5", "Record & Next");
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  await expect.element(page.getByRole("alert").getByText("5", { exact: true })).toBeVisible();
  // The pad had already gone on to the bread. The failed save makes it leave for the list, as no
  // number was begun there.
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a thumb that came down before the other one has recorded types for the next food", async () => {
  open();
  await press("Freezer Manual Input", "1", "8");
  const [left, right] = [newFinger(), newFinger()];
  // Puts a finger down 20 pixels inside the button's upper left corner and leaves it there until
  // the test lifts it. The place is read at that moment, from the pad as it then is.
  const touch = ({ touch: down }: typeof left, name: string) => {
    const { x, y } = page.getByRole("button", { name, exact: true }).element().getBoundingClientRect();
    return down(x + 20, y + 20);
  };
  await touch(left, "Record & Next");
  await touch(right, "2");
  // Lifting the left finger records 18 and turns the pad to the bread while the right one still
  // rests on the 2. That 2 must then stand alone on the bread's display.
  await left.lift();
  await expect.element(page.getByRole("dialog").getByText("Loaves of bread")).toBeVisible();
  await right.lift();
  await expect.element(display).toHaveTextContent("2");
});

/**
 * Merges each food's template into the shared one, unlike open(), so a food names only what
 * differs. The merged template comes after the other fields, or the partial one in them would
 * replace it. It sets no saveItems.
 */
const openFoods = (...foods: readonly (readonly [name: string, more?: Fields])[]) => {
  const itemTemplate = { unit: "FAHRENHEIT", manualEntryEnabled: true, requireProbe: "NOT_ALLOWED" };
  count += 1;
  checklist = openChecklist(
    foods.map(([food, more]) =>
      testItem(`${food}${count}`, "MEASUREMENT", food, {
        ...more,
        itemTemplate: { ...itemTemplate, ...(more?.itemTemplate as Fields | undefined) },
      }),
    ),
  );
};
/**
 * Pairs each saved number with its food, in the order of saving. The counter is cut off the id by
 * its length: with a count of 12, "Rice12" loses two characters and becomes "Rice".
 */
const recorded = () =>
  checklist
    .changes()
    .map(({ itemResultId, resultDouble }) => [
      String(itemResultId).slice(0, -String(count).length),
      resultDouble,
    ]);
/**
 * The list behind the pad shows the same names, so only the dialog is searched.
 */
const onPad = (food: string) => page.getByRole("dialog").getByText(food, { exact: true });

test("each number belongs to the food whose name was on the pad, however long the others take, and nobody else records it", async () => {
  openFoods(["Rice"], ["Soup"], ["Fish"]);
  const isSaved = deferred<void>();
  const answer = savingItem((change) => ({ ...change, completionTimestamp: 1, person: ana }));
  // All saves wait for one promise, so Rice and Soup are both unsaved while Fish is being typed.
  checklist.saveItems = (changes) => isSaved.promise.then(() => answer(changes));
  await press("Rice Manual Input", "2", "1", "Record & Next", "2", "2", "Record & Next", "2", "3");
  await expect.element(onPad("Fish")).toBeVisible();
  await expect.element(display).toHaveTextContent("23");

  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  checklist.signIn(ben);
  isSaved.resolve();
  // Soup is no longer busy, so the held saves have come through while Ben was signed in. Only then
  // does Ana return to her 23.
  await expect.element(page.getByRole("button", { name: /^Soup/ })).toHaveAttribute("aria-busy", "false");
  checklist.signIn(ana);
  await press("Record");
  await expect.poll(recorded).toEqual([
    ["Rice", 21],
    ["Soup", 22],
    ["Fish", 23],
  ]);
  // The answers for Rice and Soup arrived during Ben's time, yet they carry the id of Ana, who
  // typed them.
  expect(checklist.writes.map(({ personId }) => personId)).toEqual([ana.id, ana.id, ana.id]);
});

const CALLS_FOR_ACTION = {
  rules: [
    {
      actions: [
        {
          type: "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE",
          variables: JSON.stringify({ listTemplateId: "t" }),
        },
      ],
    },
  ],
};

// The table is built when the module loads, but count gets its value only when the test opens its
// list. The first row therefore builds its id inside the function.
test.each([
  ["calls for an action", async () => [{ id: `Rice${count}`, correctiveActions: [{ id: "action" }] }]],
  ["can't be saved", failing("disk full")],
])("a number that %s leads back to the list once nobody types", async (_, saveItems) => {
  openFoods(["Rice", { itemTemplate: CALLS_FOR_ACTION }], ["Soup"], ["Fish"]);
  const time = stopClock();
  checklist.saveItems = saveItems;
  await press("Rice Manual Input", "4", "5", "Record & Next", "3");
  // Even five seconds don't make the pad leave, because a begun 3 stands there for Soup. The 8
  // that follows completes it to 38.
  await time.advance(5000);
  checklist.saveItems = async () => [{}];
  await press("8");
  await expect.element(display).toHaveTextContent("38");
  await press("Record & Next");
  // Each key starts the wait again. After 900 ms a 6 is typed and deleted, and 900 ms later the
  // pad is still there, though 1800 ms have passed since Soup was recorded. With 600 ms more, it
  // has been quiet for 1500 ms and is gone.
  await time.advance(900);
  await press("6");
  await press("Delete");
  await time.advance(900);
  await expect.element(onPad("Fish")).toBeVisible();
  await time.advance(600);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(recorded()).toEqual([
    ["Rice", 45],
    ["Soup", 38],
  ]);
});

test("what an answer brings up comes last, and a food that it hides is still recorded", async () => {
  openFoods(["Rice"], ["Rice, reheated", { isDisplayed: false }], ["Soup"], ["Fish"]);
  const isSaved = deferred<void>();
  checklist.saveItems = async ([{ itemResultId } = {}]) => {
    // Only the answer for Rice is held back; the other foods are saved at once.
    if (itemResultId !== `Rice${count}`) return [{ id: itemResultId }];
    await isSaved.promise;
    return [
      { id: itemResultId },
      { id: `Rice, reheated${count}`, isDisplayed: true },
      { id: `Soup${count}`, isDisplayed: false },
    ];
  };
  await press("Rice Manual Input", "4", "5", "Record & Next", "3");
  isSaved.resolve();
  // Soup's name is found twice while it stands both in the list and on the pad. When the second
  // one is gone, the answer for Rice has hidden the row, and the pad still shows Soup.
  await expect.element(page.getByText("Soup", { exact: true }).nth(1)).not.toBeInTheDocument();
  // Soup is hidden by now but keeps its 38. The reheated rice stands second in the list, yet its
  // turn comes after Fish, since it was hidden when the pad was opened.
  await press("8", "Record & Next", "6", "1", "Record & Next", "7", "5", "Record");
  await expect.poll(recorded).toEqual([
    ["Rice", 45],
    ["Soup", 38],
    ["Fish", 61],
    ["Rice, reheated", 75],
  ]);
});

test("a second tap that follows at once skips no food, and questions wait until nobody types", async () => {
  // Ben measured these, so a new number from Ana needs a reason.
  const measured = { resultDouble: 3, completionTimestamp: 1, person: ben };
  openFoods(["Rice", measured], ["Soup", measured], ["Fish"], ["Bread"]);
  const time = stopClock();
  await press("Rice 3 °F", "4", "5");
  // The second click meets Soup before anything is typed there. If it counted, Soup would be
  // skipped and the pad would show Fish.
  await page.getByRole("button", { name: "Record & Next" }).dblClick();
  await expect.element(onPad("Soup")).toBeVisible();
  await press("3", "8", "Record & Next", "6", "1", "Record & Next");
  // Rice and Soup still wait for their reasons, so Fish is saved before them although it was typed
  // last.
  await expect.poll(recorded).toEqual([["Fish", 61]]);
  // Nothing is typed for Bread, so after 1500 ms of quiet the questions come up, Rice first and
  // then Soup.
  await time.advance(1500);
  for (const reason of ["Stirred", "Heated"]) {
    await page.getByRole("textbox", { name: "Reason" }).fill(reason);
    await press("Save");
  }
  await expect
    .poll(checklist.changes)
    .toMatchObject([
      {},
      { resultDouble: 45, auditComment: "Stirred" },
      { resultDouble: 38, auditComment: "Heated" },
    ]);
});

test.each([
  [360, 580],
  [390, 664],
  [844, 390],
  [1280, 800],
])(
  "on a screen of %i by %i, the keys stay where they are from one food to the next, and nobody has to scroll to record",
  async (width, height) => {
    await page.viewport(width, height);
    const name = "Chicken breast, marinated with lemon and thyme, in the second drawer below the grill";
    // The second food brings a long name and a probe button, the third a long name and several
    // ranges. Either could push the keys away if the prompt didn't keep its room.
    const withProbe = { probeEnabled: true, requireProbe: "OPTIONAL", minValue: 32, maxValue: 41 };
    const ranges = { maxValue: 41, minValue2: 135, minValue3: 100, maxValue3: 110 };
    openFoods(["Rice"], [name, { itemTemplate: withProbe }], [`${name}, left`, { itemTemplate: ranges }]);
    Object.assign(checklist.place.style, { position: "fixed", inset: 0, height: "auto" });
    const find = (key: string | RegExp) =>
      page.getByRole("dialog").getByRole("button", { name: key, exact: true });
    // The pattern for the last key fits both "Next" and "Record & Next", since the wording depends
    // on what has been typed.
    const findPlaces = () =>
      ["1", ".", "Record", /Next$/].map((key) => {
        const { x, y } = find(key).element().getBoundingClientRect();
        return [x, y];
      });

    await press("Rice Manual Input");
    // Finishes running animations until none is left. Places measured while the dialog still moves
    // would differ from later ones without any fault of the layout.
    await expect.poll(() => document.getAnimations().map((animation) => animation.finish())).toEqual([]);
    await press("2");
    const places = findPlaces();
    for (const key of ["Record", /Next$/]) await expect.element(find(key)).toBeInViewport({ ratio: 1 });
    await press("Record & Next");
    // Holds for the heights of 664 and 800. On the lower screens of 580 and 390, only the keys for
    // recording have to be in view.
    if (height > 580) await expect.element(find("Use Probe")).toBeInViewport({ ratio: 1 });
    expect(findPlaces()).toEqual(places);
    await press("2", "Record & Next");
    await expect.element(onPad(`${name}, left`)).toBeVisible();
    expect(findPlaces()).toEqual(places);
  },
);

test("a typed number waits for whoever measured it, and nobody else sees or signs it", async () => {
  open();
  await press("Freezer Manual Input", "1", "8");
  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  checklist.signIn(ben);
  // Ben gets a pad of his own for the bread, while Ana's 18 waits unseen.
  await press("Loaves of bread Number type button", "7", "Record");
  await expect.poll(checklist.changes).toMatchObject([{ itemResultId: `bread${count}`, resultDouble: 7 }]);

  checklist.signIn(ana);
  await expect.element(display).toHaveTextContent("18");
  // A keyboard goes on at once.
  await userEvent.keyboard(".5{Enter}");
  // The empty object stands for Ben's bread. Ana's waiting 18 went on with ".5" to 18.5.
  await expect
    .poll(checklist.changes)
    .toMatchObject([{}, { itemResultId: `freezer${count}`, resultDouble: 18.5 }]);
  expect(checklist.writes.at(-1)?.personId).toBe(ana.id);

  // Nothing is typed this time, so signing out simply closes the pad and none waits.
  await press("Loaves of bread Number type button");
  checklist.signOut();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("what only an administrator may type in is recorded by nobody who has lost that right", async () => {
  // This template replaces the default one and leaves out manualEntryEnabled, so the pad is
  // reached through the override in the item's menu.
  open({ itemTemplate: { unit: "FAHRENHEIT", requireProbe: "REQUIRED" } });
  checklist.signIn(asManager(ana));
  await page
    .getByRole("group", { name: "Freezer" })
    .getByRole("button", { name: "Item menu button" })
    .click();
  await page.getByRole("menuitem", { name: "Manual override" }).click();
  await press("confirm button", "1", "8");
  await expect.element(display).toHaveTextContent("18");
  checklist.signOut();
  await expect.element(display).not.toBeInTheDocument();
  // The same person returns, so her pad with the 18 does too, but without the administrator's
  // right. The right is checked again at Record, and a refusal keeps the number.
  checklist.signIn(ana);
  await press("Record");
  await expect.element(page.getByText("Manual entry is not allowed for this item.")).toBeVisible();
  await expect.element(display).toHaveTextContent("18");
  expect(checklist.changes()).toEqual([]);
});

test("what another person measured needs a reason, which doesn't change the time of the value, and a required item an answer", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F");
  await expect.element(page.getByRole("button", { name: "Mark as N/A" })).toBeDisabled();
  await press("4", "Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Door was open");
  // An hour goes by between Record and Save. The saved time must be that of the measurement, so it
  // lies about 3600 seconds back, and the check below asks for more than 3000.
  stopClock(clock.now() + 3_600_000);
  await press("Save");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4, auditComment: "Door was open" }]);
  expect(checklist.changes()[0]?.itemCompletionTimestamp).toBeLessThan(nowInSeconds() - 3000);
});

test("an answer that another person gave while the pad was open is replaced only with a reason", async () => {
  open();
  await press("Freezer Manual Input", "4");
  const { listInstance } = checklist.answers as {
    readonly listInstance: { readonly itemResults: readonly Fields[] };
  };
  const [freezer, ...others] = listInstance.itemResults;
  // Puts Ben's answer into the list's data while Ana's pad is open. The pad still holds the item
  // as it was without a value, so the need for a reason has to come from the current answer.
  const measured = { ...freezer, resultDouble: 3, completionTimestamp: 1, person: ben };
  checklist.answers.listInstance = { ...listInstance, itemResults: [measured, ...others] };
  await checklist.changeRows();
  await expect.element(page.getByText("3 °F")).toBeInTheDocument();
  await press("Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Measured again");
  await press("Save");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4, auditComment: "Measured again" }]);
});

test("a number stays with its item when whoever should say why was signed out", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F", "4", "Record");
  await expect.element(page.getByRole("textbox", { name: "Reason" })).toBeVisible();
  checklist.signOut();
  await expect.element(page.getByRole("alert").getByText("4", { exact: true })).toBeVisible();
  checklist.signIn(ben);
  await press("Try again");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 4 }]);
  // Ben only sent the number again. It is still written under Ana's id, as she measured it.
  expect(checklist.writes.at(-1)?.personId).toBe(ana.id);
});

test("a number whose reason was begun can be seen by others, and goes when its person gives it up", async () => {
  open({ resultDouble: 3, completionTimestamp: 1, person: ben });
  await press("Freezer 3 °F", "4", "Record");
  await page.getByRole("textbox", { name: "Reason" }).fill("Door w");
  checklist.signOut();
  await expect.element(page.getByRole("alert").getByText("4", { exact: true })).toBeVisible();
  checklist.signIn(ana);
  // A begun reason isn't dropped by Close alone; Discard has to confirm it, and then the number
  // goes too.
  await press("Close", "Discard");
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  expect(checklist.changes()).toEqual([]);
});

test("a sensor answers with its newest reading, and says when it has none", async () => {
  const now = nowInSeconds();
  const device = (readingTimestamp: number) => ({
    id: "device",
    name: "Freezer sensor",
    simulation: "NONE",
    simulationSensitivity: "NONE",
    readings: [{ id: "reading", type: "TEMPERATURE", value: -18, readingTimestamp }],
  });
  const itemTemplate = { unit: "FAHRENHEIT", sensorEnabled: true, requireProbe: "NOT_ALLOWED" };
  const openWith = (time: number) =>
    open({ itemTemplate: { ...itemTemplate, sensorZone: { id: "zone", device: device(time) } } });
  // The two lists differ only in the age of the reading: one of 3700 seconds is too old to be
  // used, one of 60 seconds is accepted.
  openWith(now - 3700);
  await expect.element(page.getByText("Sensor Unavailable")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Freezer Sensor" })).toBeDisabled();
  checklist.close();
  openWith(now - 60);
  await press("Freezer Sensor");
  // The reading of -18 is in Celsius and the item in Fahrenheit: -18 × 9 / 5 + 32 = -0.4.
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultDouble: -0.4, peripheral: { type: "SENSOR" } }]);
});

test("a message keeps nobody from typing, whether it passes or waits for its reader", async () => {
  await page.viewport(390, 844);
  open();
  checklist.place.style.height = "844px";
  // The first message passes after 8000 ms, the second has no time-out and stays. They begin with
  // different words, so the last line can look for the one that waits.
  for (const timeOut of [8000, undefined]) {
    const content = `${timeOut ? "This" : "A"} long message that somebody has to read. `.repeat(3);
    checklist.store.dispatch(addToast({ toastId: String(timeOut), content, timeOut }));
  }
  // A click needs its button uncovered, so these presses would fail if a message lay over the
  // keys.
  await press("Freezer Manual Input", "8", "Record & Next", "1", "0", "Record");
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 8 }, { resultDouble: 10 }]);
  await expect.element(page.getByText(/^A long message/)).toBeVisible();
});
