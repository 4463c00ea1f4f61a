/*
 * Checks in a real browser the items whose answer is captured in several steps: photos,
 * signatures, times, stopwatches and follow-up plans. A test opens a checklist with one item,
 * works it through its visible buttons, and then reads what was written from checklist.changes or
 * checklist.writes. Where the item has to show its new answer, the test first sets the reply to
 * the save. Several tests also change the signed-in person midway, to see to whom unfinished work
 * belongs.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { dbManager } from "../../../database";
import { files } from "../../../platform/files";
import { failing } from "../../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../../testing/checklist";
import { stopClock } from "../../../testing/clock";
import { newFinger } from "../../../testing/fingers";
import { ana, ben } from "../../../testing/people";

/**
 * Replaced by each call of open, so a test has to open its item before it presses or reads
 * anything.
 */
let checklist: Checklist;
let count = 0;

/**
 * Each call counts up to a new item id, item1, item2 and so on, so that nothing kept under the id
 * of one test turns up in the next.
 */
const open = (type: string, more: Readonly<Record<string, unknown>> = {}) => {
  count += 1;
  checklist = openChecklist([testItem(`item${count}`, type, "Shelves", more)]);
};
const press = (name: string | RegExp) => page.getByRole("button", { name }).click();
/**
 * Finishes the animations and asks again until none is left, since the end of one may start
 * another. Positions on the screen are reliable only after this.
 */
const endMovement = () =>
  expect.poll(() => document.getAnimations().map((animation) => animation.finish())).toEqual([]);

/**
 * Decodes the stored file and gives its longer side in pixels, so the result doesn't depend on
 * whether the picture is upright.
 */
const sizeOf = async (path: string) => {
  const { width, height } = await createImageBitmap(await files.uploadSource(path));
  return Math.max(width, height);
};

test("a photo is taken, kept in two sizes, and put in the queue to be sent", async () => {
  open("PHOTO");
  // Watched from before the photo is taken, so that the single search for files expected at the
  // end is counted from the start.
  const findFiles = vi.spyOn(dbManager.connections.read.getRepository("File"), "find");
  const stored = { id: "Q29tcGFueUZpbGU6bmV3", thumbnail: { id: "Q29tcGFueUZpbGU6c21hbGw=" } };
  const saved = { completionTimestamp: 1, person: ana, resultCompanyFiles: [stored] };
  checklist.saveItems = savingItem(() => saved);
  await press(/Take photo/);
  await press("Take Picture");
  await press("Save");
  await expect.poll(checklist.changes).toHaveLength(1);
  const [photo = {}] = (checklist.changes()[0]?.photos ?? []) as Record<string, string>[];
  // The thumbnail has a longer side of exactly 150 pixels. The photo must exceed that, or the two
  // would be the same size.
  expect(await sizeOf(photo.photoPath ?? "")).toBeGreaterThan(150);
  expect(await sizeOf(photo.thumbnailPath ?? "")).toBe(150);
  await expect.element(page.getByRole("button", { name: "Item photo result" })).toBeVisible();
  await expect.poll(() => findFiles.mock.calls).toHaveLength(1);
});

test("a photo beside another answer shows in its row", async () => {
  const resultCompanyFiles = [{ id: "Q29tcGFueUZpbGU6bmV3" }];
  // The item is already answered, so the test can see that the photo leaves the checkmark as it
  // was.
  open("CHECKMARK", { resultDouble: 1, completionTimestamp: 1, person: ana, resultCompanyFiles });
  await expect.element(page.getByRole("button", { name: "Item photo result" })).toBeVisible();
  await expect.element(page.getByRole("checkbox", { name: "Shelves" })).toBeChecked();
});

test("a signature is what was drawn, stays when it is looked at, and goes when the pad is cleared", async () => {
  open("SIGNATURE");
  // The reply repeats the text that was sent. A null therefore comes back as null, and the item
  // follows the change.
  checklist.saveItems = savingItem(({ resultText }) => ({
    resultText,
    completionTimestamp: 1,
    person: ana,
  }));
  // The end of the name is matched because a signed item is called Signed, which must not be taken
  // for the button to sign.
  await press(/Sign$/);
  await expect.element(page.getByRole("dialog").getByText("Shelves")).toBeVisible();
  const pad = page.getByRole("img", { name: "Signature Pad" });
  await pad.click({ position: { x: 20, y: 30 } });
  // The hand that signs touches the screen beside the dialog.
  await page.getByRole("dialog").click({ position: { x: 5, y: 5 } });
  // The two dots are 100 apart across and 50 down. Both distances grow by 3.68, to 368 and 184, so
  // the drawing keeps its proportions.
  await pad.click({ position: { x: 120, y: 80 } });
  await press("DONE");
  await expect.poll(checklist.changes).toHaveLength(1);
  // The strokes are scaled to fill the frame.
  expect(JSON.parse(String(checklist.changes()[0]?.resultText))).toEqual([[[91, 8]], [[459, 192]]]);
  // The pad is opened and closed without a stroke. This must write nothing, which the final count
  // of two changes proves.
  await press(/Signed$/);
  await press("DONE");
  await press(/Signed$/);
  await press("CLEAR");
  await press("DONE");
  // The first change is the signature and the second its removal. The lengths are compared too, so
  // a third change would fail.
  await expect.poll(checklist.changes).toMatchObject([{}, { resultText: null }]);
});

test("a signature is what the finger writes, wherever the hand rests", async () => {
  open("SIGNATURE");
  await press(/Sign$/);
  const pad = page.getByRole("img", { name: "Signature Pad" }).element();
  await endMovement();
  const { x, y } = pad.getBoundingClientRect();
  // Draws a level line from 20 to 80 across the pad at the given height. What is passed as
  // meanwhile happens after the finger has touched and before it moves.
  const write = async (top: number, meanwhile?: () => Promise<unknown>) => {
    const finger = newFinger();
    await finger.touch(x + 20, y + top);
    await meanwhile?.();
    await finger.move(x + 50, y + top);
    await finger.move(x + 80, y + top);
    await finger.lift();
  };
  // At first the hand rests beside the pad, so it leaves no trace in the expected path.
  const hand = newFinger();
  await hand.touch(5, 5);
  await write(20);
  await hand.lift();

  // Now the hand lies on the pad before the finger comes, and slips by 4 pixels during the
  // writing. It leaves a dot where it lay, and its later slide to 240 adds nothing.
  await hand.touch(x + 200, y + 150);
  await write(60, () => hand.move(x + 204, y + 150));
  await hand.move(x + 240, y + 150);
  await hand.lift();

  // Here the hand arrives after the finger. The expected path has a dot for each of them, and then
  // the whole line of the finger.
  await write(100, () => hand.touch(x + 200, y + 180));
  await hand.lift();

  // The hand has slid 30 pixels before the finger comes, so it already has a line. That line
  // stays, with the last 4 pixels, and the finger still gets its own.
  await hand.touch(x + 200, y + 150);
  await hand.move(x + 230, y + 150);
  await write(140, () => hand.move(x + 234, y + 150));
  await hand.lift();
  // What only touches leaves a dot.
  const lineOf = (top: number) => `M20 ${top}L50 ${top}L80 ${top}`;
  const [rested, came] = ["M200 150L200 150", "M20 100L20 100M200 180L200 180"];
  const slid = "M200 150L230 150L234 150";
  expect(pad.querySelector("path")?.getAttribute("d")).toBe(
    lineOf(20) + rested + lineOf(60) + came + lineOf(100) + slid + lineOf(140),
  );
});

test("a signature is done with the first tap, however soon after a quick stroke", async () => {
  open("SIGNATURE");
  await press(/Sign$/);
  // The places of the pad and the button are measured once below, so the dialog must have come to
  // rest before.
  await endMovement();
  const pad = page.getByRole("img", { name: "Signature Pad" }).element().getBoundingClientRect();
  const done = page.getByRole("button", { name: "DONE" }).element().getBoundingClientRect();
  const finger = newFinger();
  await finger.touch(pad.x + 20, pad.y + 20);
  await finger.flick(pad.x + 20, pad.y + 150);
  // The tap follows the stroke without a pause and isn't repeated, so the one change can come only
  // from it.
  await finger.touch(done.x + 20, done.y + 20);
  await finger.lift();
  await expect.poll(checklist.changes).toHaveLength(1);
});

// Each row starts an answer and stops before its last step: begin leaves the dialog open, finish
// names the button that ends it, and written is what must then be saved.
test.each([
  {
    type: "PHOTO",
    begin: async () => {
      await press(/Take photo/);
      await press("Take Picture");
    },
    finish: "Save",
    written: { photos: [{}] },
  },
  {
    type: "SIGNATURE",
    begin: async () => {
      await press(/Sign$/);
      // One tap is enough, because a dot counts as a stroke.
      await page.getByRole("img", { name: "Signature Pad" }).click();
    },
    finish: "DONE",
    written: { resultText: expect.stringContaining("[[[") },
  },
  {
    type: "TIME",
    begin: async () => {
      await press(/Select Time/);
      await press("Hour: later");
    },
    finish: "DONE",
    written: { resultDouble: expect.any(Number) },
  },
])(
  "a $type waits for whoever began it, and nobody else sees it",
  async ({ type, begin, finish, written }) => {
    open(type);
    await begin();
    // A plain string would also match a part of a longer name, so the whole name is asked for.
    const done = page.getByRole("button", { name: finish, exact: true });
    await expect.element(done).toBeVisible();
    checklist.signOut();
    await expect.element(done).not.toBeInTheDocument();
    checklist.signIn(ben);
    await expect.element(done).not.toBeInTheDocument();
    // The dialog is back without another begin, so what was started has outlasted both the signing
    // out and the visit of someone else.
    checklist.signIn(ana);
    await done.click();
    await expect.poll(checklist.changes).toMatchObject([written]);
    // The answer is written in the name of the person who began it, though another was signed in
    // meanwhile.
    expect(checklist.writes.at(-1)?.personId).toBe(ana.id);
  },
);

test("a time that somebody has chosen isn't lost by a press beside it", async () => {
  const time = stopClock();
  open("TIME");
  await press(/Select Time/);
  await press("Hour: later");
  await time.advance(1000);
  // The corner of the page lies beside the dialog. Had the press closed it, there would be no
  // button left for the next step.
  await userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await press("DONE");
  await expect.poll(checklist.changes).toHaveLength(1);
});

test("a stopwatch keeps when it began, then how long it took", async () => {
  const time = stopClock();
  const start = time.now();
  open("STOPWATCH");
  // The reply takes the completion time from the change. The first change carries null, which
  // keeps the watch running.
  checklist.saveItems = savingItem(({ resultDouble, itemCompletionTimestamp }) => ({
    resultDouble,
    completionTimestamp: itemCompletionTimestamp,
  }));
  await press(/Start timer/);
  await expect.element(page.getByRole("button", { name: /Stop 00:00:00/ })).toBeVisible();
  // 90,000 milliseconds are 90 seconds, shown as 00:01:30, both on the running watch and after it
  // was stopped.
  await time.advance(90_000);
  await press(/Stop 00:01:30/);
  await expect.element(page.getByRole("button", { name: "Shelves 00:01:30" })).toBeVisible();
  // The two numbers differ in unit: the start is kept in seconds, hence the division by 1000, and
  // the time measured in milliseconds.
  expect(checklist.changes()).toMatchObject([
    { resultDouble: start / 1000, itemCompletionTimestamp: null },
    { resultDouble: 90_000 },
  ]);
});

/** Opens the form of an answer that calls for a follow-up. */
const openPlan = async () => {
  // The variables of an action are a JSON text inside the rule, not an object.
  const variables = JSON.stringify({ isFollowUp: true, repeatType: "NONE" });
  const action = { id: "action", type: "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE", variables };
  const raised = { id: "raised", incompleteCount: 0, onTimeCount: 0, lateCount: 0 };
  open("YES_NO", {
    resultDouble: 0,
    completionTimestamp: 1,
    person: ana,
    correctiveActions: [raised],
    itemTemplate: { rules: [{ id: "rule", actions: [action] }] },
  });
  checklist.answers.roles = [{ id: "cook", name: "Cook" }];
  // The reply gives the raised list one incomplete item where it had none. After that the button
  // is expected to be disabled.
  checklist.answers.configureFollowUpCorrectiveAction = { listInstance: { ...raised, incompleteCount: 1 } };
  await press("Optional action");
};

test("what an answer calls for is planned, and cannot be planned twice", async () => {
  await openPlan();
  // Nothing is filled in yet, so this save has to stop at the message and leave the form open for
  // the steps below.
  await press("Save");
  await expect.element(page.getByText("Write down at least one thing to do.")).toBeVisible();
  await page.getByRole("textbox", { name: "To do 1" }).fill("Throw the cream away");
  // Tab leads from the first task to a second field, which is there without a press on any button.
  await userEvent.keyboard("{Tab}Order more");
  await press(/^Assigned to/);
  await page.getByRole("radio", { name: "Specific roles" }).click();
  await press(/^Roles/);
  await page.getByRole("checkbox", { name: "Cook" }).click();
  await press("Close");
  await press("Save");
  await expect.element(page.getByRole("button", { name: "Optional action" })).toBeDisabled();
  // The role is sent by its id, cook, though it was chosen by its name.
  expect(checklist.writes.at(-1)?.input).toMatchObject({
    listData: {
      listTitle: "Shelves",
      items: [{ promptText: "Throw the cream away" }, { promptText: "Order more" }],
      listRecipientData: { specificRoles: ["cook"] },
    },
  });
});

test("a plan that somebody has begun waits for them, who read that another one was made meanwhile", async () => {
  await openPlan();
  const task = page.getByRole("textbox", { name: "To do 1" });
  await task.fill("Order more");
  checklist.signOut();
  await expect.element(task).not.toBeInTheDocument();
  checklist.signIn(ben);
  await expect.element(page.getByRole("button", { name: "Optional action" })).toBeVisible();
  // The other person sees the button to plan, but not the form that was begun.
  await expect.element(task).not.toBeInTheDocument();
  // Set before the return, so that the save to come is refused as already planned.
  checklist.answers.configureFollowUpCorrectiveAction = failing("FOLLOW_UP_PLANNED");
  checklist.signIn();
  // The text typed before signing out is still there.
  await expect.element(task).toHaveValue("Order more");
  await press("Save");
  await expect.element(page.getByText("This follow-up has already been planned.")).toBeVisible();
  // Trying again couldn't help once a plan exists, so the message must come without that button.
  await expect.element(page.getByRole("button", { name: "Try again" })).not.toBeInTheDocument();
});
