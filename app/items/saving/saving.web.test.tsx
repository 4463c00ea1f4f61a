/*
 * Operates checklists in a real browser page and compares what the checklist fixture recorded as
 * written with what the page shows. Each test opens its own checklist into a shared variable, then
 * acts through the page, while the fixture's replaceable answers play the server's part, including
 * failures and changes by other people. Signing out and in between steps shows whose answer is
 * written and whose question returns. Many checks poll, since saving goes on after the press that
 * started it.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { dbManager } from "../../database";
import { CAPTURED_PATH } from "../../platform/camera";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import { failing, type Fields } from "../../testing/answers";
import { type Checklist, openChecklist, savingItem, testItem } from "../../testing/checklist";
import { stopClock } from "../../testing/clock";
import { deferred } from "../../testing/deferred";
import { ana, ben } from "../../testing/people";
import { putAside, whenSettled } from "./unsavedAnswers";

let checklist: Checklist;
/**
 * Unsaved answers are tracked by item id, so each opening takes a new number and no two of these
 * items share an id.
 */
let count = 0;

/**
 * Opens one yes-or-no item that is already answered with Yes. The given fields come last and
 * replace these defaults, so a test can also open it unanswered by passing null.
 */
const open = (result: Readonly<Record<string, unknown>>) => {
  count += 1;
  const item = { resultDouble: 1, completionTimestamp: 1, ...result };
  checklist = openChecklist([testItem(`saved${count}`, "YES_NO", "Is it clean?", item)]);
};
const pressNo = () => page.getByRole("radio", { name: "No" }).click();
/**
 * A locator looks for its element only when it is used, so it can be made before any checklist is
 * open.
 */
const reason = page.getByRole("textbox", { name: "Reason" });
/** Milliseconds after which a further press is not taken for a double one. */
const A_WHILE = 1000;

test("who changes the answer of another person says why, or changes nothing", async () => {
  const time = stopClock();
  open({ person: ben });
  await pressNo();
  await expect.element(reason).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  // The clock stands still unless it is moved, so without this step the next press would count as
  // a double one.
  await time.advance(A_WHILE);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await expect.element(page.getByRole("radio", { name: "Yes" })).toBeChecked();

  await pressNo();
  await expect.element(reason).toHaveFocus();
  await userEvent.keyboard("Crumbs");
  await page.getByRole("button", { name: "Save" }).click();
  // An array must match in length too, so this also proves that the attempt left with Escape wrote
  // nothing.
  await expect.poll(checklist.changes).toMatchObject([{ resultDouble: 0, auditComment: "Crumbs" }]);
});

test("a press beside the question gives up what a tap has changed, but not at once, and never what was typed", async () => {
  await page.viewport(1280, 800);
  const time = stopClock();
  const answered = { completionTimestamp: 1, person: ben };
  checklist = openChecklist([
    testItem("touched", "YES_NO", "Is it clean?", { ...answered, resultDouble: 1 }),
    testItem("typed", "SHORT_ENTRY", "Supplier", { ...answered, resultText: "Bay Foods" }),
  ]);
  // Presses the top left corner of the page, which the wide viewport keeps clear of the question.
  const pressBeside = () => userEvent.click(document.body, { position: { x: 5, y: 5 } });
  await pressNo();
  await expect.element(reason).toHaveFocus();
  // This press comes at once, while the clock has not moved, so it must be ignored. The one after
  // the pause closes the question.
  await pressBeside();
  await time.advance(A_WHILE);
  await expect.element(reason).toBeVisible();
  await pressBeside();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  await page.getByRole("textbox", { name: "Supplier" }).fill("Hill Farm");
  await userEvent.tab();
  await expect.element(reason).toHaveFocus();
  // Here the pause is over before the press, which would close the question after a tap. With
  // typed text it must stay open, or the steps below would find no button to save with.
  await time.advance(A_WHILE);
  await pressBeside();
  await userEvent.keyboard("They were late");
  await page.getByRole("button", { name: "Save" }).click();
  // A single change shows that the tap given up earlier was not written along with the text.
  await expect.poll(checklist.changes).toMatchObject([{ resultText: "Hill Farm" }]);
});

test("an answer on which answered items depend can only be changed in a new attempt of the list", async () => {
  const time = stopClock();
  // An item that is displayed and completed. Because it hangs on the answer, changing that answer
  // has to lead to the offer to start over.
  const dependent = { id: "x", isDisplayed: true, completionTimestamp: 1, systemRecorded: false };
  open({ conditionalItems: [{ ...dependent, itemTemplate: { id: "xt", type: "CHECKMARK" } }] });
  await pressNo();
  await page.getByRole("button", { name: "CANCEL" }).click();
  await time.advance(A_WHILE);
  await expect.element(page.getByRole("radio", { name: "Yes" })).toBeChecked();
  // Neither the press nor the cancelling may write anything, and the old answer is checked again.
  expect(checklist.writes).toEqual([]);

  await pressNo();
  // The first attempt to start over fails. Its message has to be confirmed, and the button must
  // still be there for the second attempt, which succeeds and closes the dialog.
  checklist.answers.retryListInstance = failing("MISSING_ITEM_TEMPLATES");
  await page.getByRole("button", { name: "START OVER" }).click();
  await page.getByRole("button", { name: "OK, got it" }).click();
  checklist.answers.retryListInstance = { listInstance: { id: "again" } };
  await page.getByRole("button", { name: "START OVER" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The failed attempt is recorded as well, so there are two writes, and both name the list that
  // was open.
  expect(checklist.writes.map(({ input }) => input.listInstanceId)).toEqual([
    checklist.listId,
    checklist.listId,
  ]);
});

/** From the item's menu. */
const uploadPhoto = async (name = "beside") => {
  const chosen = `${CAPTURED_PATH}/${name}`;
  const picture = new OffscreenCanvas(8, 8);
  // The context is needed before the canvas can be converted. Nothing is drawn, so the picture is
  // 8 by 8 transparent pixels.
  picture.getContext("2d");
  await files.write(chosen, await picture.convertToBlob());
  // Stands in for the device's picture chooser, for one call only, so each upload sets its own
  // path.
  vi.spyOn(pictures, "choose").mockResolvedValueOnce([chosen]);
  await page.getByRole("button", { name: "Item menu button" }).click();
  await page.getByRole("menuitem", { name: "Upload photo" }).click();
  // Expects exactly one recorded change with one photo. It therefore suits a test's first upload,
  // or later ones whose writes are still held back.
  await expect.poll(checklist.changes).toMatchObject([{ photos: [{}] }]);
};

test("a photo beside an answer changes nothing about it, so nobody is asked", async () => {
  const dependent = {
    id: "x",
    isDisplayed: true,
    completionTimestamp: 1,
    itemTemplate: { type: "CHECKMARK" },
  };
  // Both reasons for a question are present, another person's answer and an answered dependent
  // item, so that a photo has to get past each of them.
  open({ person: ben, conditionalItems: [dependent], itemTemplate: { allowGalleryImage: true } });
  await uploadPhoto();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("each of several photos is saved once, also when two are added while the first is saved", async () => {
  open({ itemTemplate: { allowGalleryImage: true } });
  // The first save stays open until this is resolved, which gives the other two photos time to be
  // added behind it.
  const saved = deferred<readonly Fields[]>();
  checklist.saveItems = () => saved.promise;
  // The check inside uploadPhoto passes for the second and third photo as well, because only the
  // first change has been written so far.
  for (const name of ["first", "second", "third"]) await uploadPhoto(name);
  saved.resolve([]);
  const countPhotos = () => checklist.changes().map(({ photos }) => (photos as readonly unknown[]).length);
  // Three writes with one photo each. If the waiting photos were joined the counts would be 1 and
  // 2, and if the first were sent again a number would be higher.
  await expect.poll(countPhotos).toEqual([1, 1, 1]);
});

/** Black on its right half, and transparent on the left. */
const draw = (width = 40, height = 40) => {
  const canvas = new OffscreenCanvas(width, height);
  // The default fill is black. With a width of 40 it covers x from 20 to 39 and leaves 0 to 19
  // transparent.
  canvas.getContext("2d")?.fillRect(width / 2, 0, width / 2, height);
  return canvas.convertToBlob();
};

/** Opens an item that is answered with photos. */
const openPhotoItem = () => {
  // The counter is shared with the other opener, and a test can rebuild the current item's id from
  // it.
  count += 1;
  const itemTemplate = { allowGalleryImage: true };
  checklist = openChecklist([testItem(`photos${count}`, "PHOTO", "Shelves", { itemTemplate })]);
};
/** Gives the paths under which chosen photos wait until they are saved. */
const keep = async (...chosen: readonly Blob[]) => {
  // Names start again at chosen0 with each call, so a later call in the same test overwrites files
  // of the earlier one that are still there.
  const paths = chosen.map((_, index) => `${CAPTURED_PATH}/chosen${index}`);
  for (const [index, path] of paths.entries()) await files.write(path, chosen[index] ?? "");
  return paths;
};
const choose = async (paths: readonly string[]) => {
  // The chosen paths are handed over once, as if they had been picked on the device.
  vi.spyOn(pictures, "choose").mockResolvedValueOnce(paths);
  await page.getByRole("button", { name: /Upload photo/ }).click();
};

test("photos of any shape are saved, with white where they are transparent", async () => {
  openPhotoItem();
  // The second picture is a strip of 999 by 1. Shrinking it in proportion would leave less than
  // one pixel of height, so it tests the rounding.
  await choose(await keep(await draw(), await draw(999, 1)));
  await expect.poll(checklist.changes).toMatchObject([{ photos: [{}, {}] }]);
  const [photo] = (checklist.changes()[0]?.photos ?? []) as readonly Record<string, string>[];
  // The saved copy is drawn on an empty canvas. Had it stayed transparent, the left pixel would
  // read 0 instead of white.
  const context = new OffscreenCanvas(40, 40).getContext("2d");
  context?.drawImage(await createImageBitmap(await files.uploadSource(photo?.photoPath ?? "")), 0, 0);
  // Reads the red value of one pixel in each half, at x = 10 and x = 30. The defaults 0 and 255
  // are the wrong colours, so a missing context fails the test.
  const [left = 0, right = 255] = [10, 30].map((x) => context?.getImageData(x, 20, 1, 1).data[0]);
  // The limits allow for small deviations from pure white and pure black in the saved picture.
  expect([left > 250, right < 5]).toEqual([true, true]);
});

/** An iPhone's picture begins like this. No Chromium reads its kind. */
const UNREADABLE = new Blob([
  new Uint8Array([0, 0, 0, 24]),
  "ftypheic",
  new Uint8Array(4),
  "mif1heic",
  "noise",
]);
const areThere = (paths: readonly string[]) => Promise.all(paths.map((path) => files.exists(path)));
const notSaved = page.getByText("This answer is not saved yet.");

test("a picture that the browser cannot read leaves its item as it was, and others beside it are saved", async () => {
  openPhotoItem();
  const paths = await keep(UNREADABLE);
  await choose(paths);
  // One photo was given and none could be read, so writeWithPhotos skips the write and reports 1 -
  // 0 = 1 missing. That is no failure, hence no notice at the item.
  await expect.element(page.getByText("1 photo could not be saved.")).toBeVisible();
  await expect.element(notSaved).not.toBeInTheDocument();
  expect(checklist.writes).toEqual([]);
  // The unreadable original is deleted all the same, as another try could not read it either.
  expect(await areThere(paths)).toEqual([false]);

  // Of three photos one is readable: it is written alone, and the message counts 3 - 1 = 2.
  await choose(await keep(await draw(), UNREADABLE, UNREADABLE));
  await expect.element(page.getByText("2 photos could not be saved.")).toBeVisible();
  expect(checklist.changes()).toMatchObject([{ photos: [{}] }]);
});

test("photos that were kept for another try hold nobody up when they are unreadable or gone", async () => {
  openPhotoItem();
  // Covers both ways in which a photo is left out: a file that exists but cannot be read, and a
  // path where nothing was ever written.
  const photos = [...(await keep(UNREADABLE)), `${CAPTURED_PATH}/gone`].map((photoPath) => ({ photoPath }));
  // Puts the photos where a failed save would have left them. The id must be that of the item just
  // opened, or the row would show nothing to try again.
  putAside(`photos${count}`, { photos, completionTimestamp: 1 });
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByText("2 photos could not be saved.")).toBeVisible();
  await expect.element(notSaved).not.toBeInTheDocument();
});

// Each fault strikes a single call, so the first save fails and the second goes through. The
// pictures themselves are readable, which is why they are not skipped but kept.
test.each([
  ["there was no room", () => vi.spyOn(files, "write").mockRejectedValueOnce(new Error("disk full"))],
  ["one could not be fetched", () => vi.spyOn(files, "address").mockResolvedValueOnce("blob:nothing")],
])("all photos stay until they are saved when %s", async (_, fail) => {
  openPhotoItem();
  const paths = await keep(await draw(), await draw());
  // The fault is set only after the pictures are in place, since keep writes files too and would
  // use up the single rejection.
  fail();
  await choose(paths);
  await expect.element(notSaved).toBeVisible();
  expect(checklist.writes).toEqual([]);
  // A failed write removes only the smaller copies it made. The originals are what the next try
  // starts from.
  expect(await areThere(paths)).toEqual([true, true]);
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.poll(checklist.changes).toMatchObject([{ photos: [{}, {}] }]);
  // Polled, because the originals are deleted only after the write has finished.
  await expect.poll(() => areThere(paths)).toEqual([false, false]);
});

test("an answer stays that of whoever gave it, also when somebody else tries again to save it", async () => {
  checklist = openChecklist([testItem("lost", "YES_NO", "Is it clean?")]);
  // The first save fails, so the answer stays with its item while the signed-in person changes.
  checklist.saveItems = failing("disk full");
  await page.getByRole("radio", { name: "No" }).click();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  checklist.signIn(ben);
  checklist.saveItems = savingItem(() => ({ resultDouble: 0 }));
  await page.getByRole("button", { name: "Try again" }).click();
  // Both tries are recorded, and the second carries ana's id too, although ben pressed the button.
  await expect.poll(() => checklist.writes.map(({ personId }) => personId)).toEqual([ana.id, ana.id]);
});

test("who is typing while another person submits the list stays in it", async () => {
  checklist = openChecklist([testItem("late", "SHORT_ENTRY", "Supplier")]);
  const { pathname } = checklist.store.history.location;
  const submitted = { id: checklist.listId, completionTimestamp: 1 };
  // The reply to the save already says that the list is completed, which is one of two ways in
  // which the page learns of it. The other is the reread list below.
  checklist.saveItems = savingItem(() => ({ resultText: "Bay Foods", listInstance: submitted }));
  await page.getByRole("textbox", { name: "Supplier" }).fill("Bay Foods");
  checklist.answers.listInstance = { ...(checklist.answers.listInstance as Fields), ...submitted };
  await checklist.changeRows();
  await expect.poll(checklist.changes).toMatchObject([{ resultText: "Bay Foods" }]);
  // Without waiting for the save to end, the path would be compared before anything could have
  // moved the person away.
  await whenSettled("late");
  expect(checklist.store.history.location.pathname).toBe(pathname);
});

test("what somebody types while another person submits the list, and skips this item, is saved without a question", async () => {
  const item = testItem("skipped", "SHORT_ENTRY", "Supplier");
  checklist = openChecklist([item]);
  await page.getByRole("textbox", { name: "Supplier" }).fill("Bay Foods");
  // The item now looks like one that ben has completed, and changing another person's answer
  // usually asks for a reason.
  const skipped = { ...item, isMarkedNA: true, completionTimestamp: 1, person: ben };
  const submitted = { completionTimestamp: 1, itemResults: [skipped] };
  checklist.answers.listInstance = { ...(checklist.answers.listInstance as Fields), ...submitted };
  // Makes the database report the list as submitted, which is the state in which the typed text is
  // to be saved without a question.
  vi.spyOn(dbManager.connections.read, "runQuery").mockResolvedValue([{ isSubmitted: 1 }]);
  await checklist.changeRows();
  await expect.poll(checklist.changes).toMatchObject([{ resultText: "Bay Foods" }]);
  // Looks once instead of waiting, since the write has happened by now and a question would have
  // had to come before it.
  expect(page.getByRole("dialog").query()).toBeNull();
});

test.each([
  ["an open list", {}],
  ["a list that was just submitted, over a colleague's answer", { completionTimestamp: 1, person: ben }],
])(
  "what was typed in %s is saved at a sign-out for whoever typed it, and asks nobody to sign in",
  async (place, answered) => {
    checklist = openChecklist([testItem(place, "SHORT_ENTRY", "Supplier", answered)]);
    // Holds back the answer about the list's state, so that the sign-out falls between typing and
    // saving.
    const state = deferred<{ isSubmitted: number }[]>();
    vi.spyOn(dbManager.connections.read, "runQuery").mockReturnValue(state.promise);
    const field = page.getByRole("textbox", { name: "Supplier" });
    await field.fill("Bay Foods");
    checklist.signOut();
    // The field turning read-only shows that the sign-out has taken effect. Only then may the
    // query be answered.
    await expect.element(field).toHaveAttribute("readonly");
    state.resolve([{ isSubmitted: 1 }]);
    await expect.poll(checklist.changes).toMatchObject([{ resultText: "Bay Foods" }]);
    // Nobody is signed in at this point, so the id must have been kept from the time of typing.
    expect(checklist.writes[0]?.personId).toBe(ana.id);
    expect(page.getByRole("dialog").query()).toBeNull();
  },
);

test("a change that needs a reason stays with its item when a sign-out comes first", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: ben };
  checklist = openChecklist([testItem("changed", "SHORT_ENTRY", "Supplier", answered)]);
  const field = page.getByRole("textbox", { name: "Supplier" });
  await field.fill("Hill Farm");
  // Signing out takes away the person who could give the reason. The text must neither be written
  // without one nor be lost.
  checklist.signOut();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  await expect.element(field).toHaveValue("Hill Farm");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(checklist.writes).toEqual([]);
});

test("a photo beside an answer takes no text away that is not saved yet", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: ben };
  const itemTemplate = { allowGalleryImage: true };
  checklist = openChecklist([testItem("shown", "SHORT_ENTRY", "Supplier", { ...answered, itemTemplate })]);
  const field = page.getByRole("textbox", { name: "Supplier" });
  await field.fill("Hill Farm");
  checklist.signOut();
  const notice = page.getByText("This answer is not saved yet.");
  await expect.element(notice).toBeVisible();
  checklist.signIn(ben);
  // The one change that uploadPhoto expects consists of the photo, so the text still waits after
  // it.
  await uploadPhoto();
  // Waits for the photo's save to end, because it is its success that might wrongly clear the
  // notice.
  await whenSettled("shown");
  await expect.element(notice).toBeVisible();
  await expect.element(field).toHaveValue("Hill Farm");
});

test("nobody has to wait for the reason of somebody who was signed out while typing it", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: ben };
  checklist = openChecklist([testItem("begun", "SHORT_ENTRY", "Supplier", answered)]);
  await page.getByRole("textbox", { name: "Supplier" }).fill("Hill Farm");
  await userEvent.tab();
  await reason.fill("They were la");
  checklist.signOut();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  // saveAllAnswers waits for each item in this way. An unfinished question must not block that, so
  // the promise has to resolve, and with true.
  expect(await whenSettled("begun")).toBe(true);

  checklist.signIn();
  // The words typed before the sign-out are put back, so the reason can be finished or saved as it
  // stands.
  await expect.element(reason).toHaveValue("They were la");
  await page.getByRole("button", { name: "Save" }).click();
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultText: "Hill Farm", auditComment: "They were la" }]);
});

/**
 * Differs from ben in id only and so appears under the same name. Tests that use him tell the two
 * apart by id.
 */
const tom = { ...ben, id: "tom" };
const changedByOthers = page.getByText(/Somebody else has changed this/);

test("whoever says why has changed the answer, and who typed it isn't asked any more", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: tom };
  checklist = openChecklist([testItem("taken over", "SHORT_ENTRY", "Supplier", answered)]);
  // The reply names ben as the person of the answer, as he is the one who gives the reason.
  checklist.saveItems = savingItem(({ resultText }) => ({ resultText, person: ben }));
  await page.getByRole("textbox", { name: "Supplier" }).fill("Hill Farm");
  await userEvent.tab();
  await reason.fill("They were la");
  checklist.signOut();
  await expect.element(reason).not.toBeInTheDocument();
  checklist.signIn(ben);
  await page.getByRole("button", { name: "Try again" }).click();
  await reason.fill("Chef said so");
  await page.getByRole("button", { name: "Save" }).click();
  await expect
    .poll(checklist.changes)
    .toMatchObject([{ resultText: "Hill Farm", auditComment: "Chef said so" }]);
  // Unlike a plain retry, which keeps its author, giving one's own reason makes the change one's
  // own.
  expect(checklist.writes[0]?.personId).toBe(ben.id);
  await expect.element(page.getByText("This answer is not saved yet.")).not.toBeInTheDocument();

  // Back again, ana is told that the answer has changed. Her earlier question must not return, and
  // no second write may follow.
  checklist.signIn(ana);
  await expect.element(changedByOthers).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(checklist.writes).toHaveLength(1);
});

// In the first case the person differs, and in the second only the time does. Either one alone
// must count as a newer answer.
test.each([
  ["a third person has answered", ben],
  ["the colleague has answered anew", tom],
])("who was signed out while saying why doesn't replace what %s since", async (_, person) => {
  open({ person: tom });
  await pressNo();
  await reason.fill("Cru");
  checklist.signOut();
  await expect.element(reason).not.toBeInTheDocument();
  const list = checklist.answers.listInstance as { readonly itemResults: readonly Fields[] };
  // The time moves from 1 to 1e9 seconds, which falls in 2001. That year makes the new answer
  // recognisable on the page.
  const itemResults = list.itemResults.map((item) => ({ ...item, person, completionTimestamp: 1e9 }));
  checklist.answers.listInstance = { ...list, itemResults };
  await checklist.changeRows();
  // The new answer has to be on screen before ana signs in, or she might still be asked about the
  // old one.
  await expect.element(page.getByText(/Ben Adler.*2001/)).toBeVisible();
  checklist.signIn(ana);
  await expect.element(changedByOthers).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(checklist.writes).toEqual([]);
});

test("whoever refuses to say why leaves what a colleague had not saved, and their question", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: tom };
  checklist = openChecklist([testItem("refused", "SHORT_ENTRY", "Supplier", answered)]);
  const field = page.getByRole("textbox", { name: "Supplier" });
  await field.fill("Hill Farm");
  await userEvent.tab();
  await reason.fill("They were la");
  checklist.signOut();
  await expect.element(reason).not.toBeInTheDocument();
  checklist.signIn(ben);
  await field.fill("Hill Farm, twice");
  await userEvent.tab();
  // The colleague's unfinished words belong to her question, so ben's starts empty.
  await expect.element(reason).toHaveValue("");
  await userEvent.keyboard("{Escape}");
  // Escape goes back to what ana had typed, and not to the stored "Bay Foods".
  await expect.element(field).toHaveValue("Hill Farm");
  checklist.signIn(ana);
  // Her question returns with her own words, untouched by the one that ben refused.
  await expect.element(reason).toHaveValue("They were la");
});

test("a tick is given up once nobody touches the PIN pad any more, and slow people may type on", async () => {
  const time = stopClock();
  // Starts without an answer, so that giving up the tick must leave the item unanswered.
  open({ resultDouble: null, completionTimestamp: null });
  checklist.answers.people = [{ ...ben, pin: "1234" }];
  const no = page.getByRole("radio", { name: "No" });
  await expect.element(no).toBeVisible();
  checklist.signOut();
  await time.advance(A_WHILE);
  await pressNo();
  await page.getByRole("button", { name: "Ben Adler" }).click();
  await expect.element(page.getByText("Enter your pin")).toBeVisible();
  // The three pauses add up to 60 seconds, twice the 30 that end the dialog below. It can only
  // stay open if each digit starts the wait anew.
  for (const digit of "123") {
    await time.advance(20_000);
    await userEvent.keyboard(digit);
  }
  await expect.element(page.getByText("3 of 4 digits")).toBeInTheDocument();
  await time.advance(30_000);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // A later sign-in must not bring back the tick that was given up.
  checklist.signIn(ben);
  await time.advance(A_WHILE);
  await expect.element(no).not.toBeChecked();
  expect(checklist.writes).toEqual([]);
});

test("a field that has the focus back after a sign-out asks nobody to sign in, but does when it is pressed", async () => {
  const answered = { resultText: "Bay Foods", completionTimestamp: 1, person: ben };
  checklist = openChecklist([testItem("asked", "SHORT_ENTRY", "Supplier", answered)]);
  const field = page.getByRole("textbox", { name: "Supplier" });
  await field.fill("Hill Farm");
  checklist.signOut();
  await expect.element(page.getByText("This answer is not saved yet.")).toBeVisible();
  // The focus is back without a press, and that alone must not open the sign-in dialog.
  await expect.element(field).toHaveFocus();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  await field.click();
  await checklist.enterPin(ben);
  await expect.element(field).toHaveFocus();
  // Typing straight on shows that the PIN pad gave the focus back with the unsaved text intact and
  // the cursor at its end.
  await userEvent.keyboard("s");
  await expect.element(field).toHaveValue("Hill Farms");
});
