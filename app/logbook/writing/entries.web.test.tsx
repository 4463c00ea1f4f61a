/*
 * Runs the note editors in a real browser, from opening and writing to posting, discarding or
 * signing out. Each test draws `Notes`, whose buttons open an editor in a portal, and signs
 * somebody in before pressing them. The screen's `answers` stand in for the server and its
 * `writes` record the mutations sent. Captured files are listed on the device, so tests that count
 * them empty that folder first.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Button, usePromisePortal } from "../../components";
import { CAPTURED_PATH } from "../../platform/camera/types";
import { files } from "../../platform/files";
import { pictures } from "../../platform/pictures";
import { failing } from "../../testing/answers";
import { deferred } from "../../testing/deferred";
import { ana, asLogbookReader, ben, cem } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { AddNoteContainer } from "./AddNoteContainer";
import { NoteEditorModal } from "./NoteEditorModal";

/**
 * Offers the three ways into an editor: a new note, a new note on a list, and a change of an
 * existing note by Ana.
 */
const Notes = () => {
  const { showPortal } = usePromisePortal();
  const note = { noteId: "note", body: "The door sticks", author: ana };
  return (
    <>
      <Button onPress={() => showPortal(AddNoteContainer)}>Write</Button>
      <Button onPress={() => showPortal(AddNoteContainer, { linkId: "list" })}>Write on a list</Button>
      <Button onPress={() => showPortal(NoteEditorModal, note)}>Change</Button>
    </>
  );
};

/**
 * A locator searches anew at each use, so this one serves all tests and finds the field again
 * after an editor is closed and reopened.
 */
const field = page.getByRole("textbox", { name: "Note" });
/**
 * Without `exact`, "Write" would also match "Write on a list".
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const SIZES = [
  [390, 800],
  [1280, 800],
  // A tablet with its on-screen keyboard.
  [1080, 390],
] as const;

test.each(SIZES)(
  "at %i x %i, what was written is thrown away only when its author says so",
  async (...size) => {
    await page.viewport(...size);
    drawScreen(<Notes />).signIn();
    await press("Write");
    await expect.element(field).toHaveFocus();
    // A ratio of 1 asks for the whole button. At a height of 390 this holds only if the field
    // gives way to the buttons.
    await expect.element(page.getByRole("button", { name: "Post" })).toBeInViewport({ ratio: 1 });
    await userEvent.keyboard("The door sticks{Escape}");
    await press("Keep writing");
    await expect.element(field).toHaveValue("The door sticks");
    await userEvent.keyboard("{Escape}");
    await press("Discard");
    await expect.element(field).not.toBeInTheDocument();

    // The discarded text must not come back as a draft. With an empty field, Escape then closes
    // the editor without a question.
    await press("Write");
    await expect.element(field).toHaveValue("");
    await userEvent.keyboard("{Escape}");
    await expect.element(field).not.toBeInTheDocument();
  },
);

const FOR_ALL = "Everybody here can read this.";
test.each([
  ["Write", ["Ana Ruiz", "Cem Aydin"], "Only these people can read this: Ana Ruiz, Cem Aydin"],
  // Shown on its list to whoever opens that.
  ["Write on a list", ["Ana Ruiz", "Ben Adler", "Cem Aydin"], FOR_ALL],
  ["Change", ["Ana Ruiz", "Ben Adler", "Cem Aydin"], FOR_ALL],
])("a note says who can read it, and only they can be mentioned (%s)", async (begin, readers, text) => {
  // Cem may read the logbook and Ben may not, so Ben is offered only where the note is open to
  // everybody.
  drawScreen(<Notes />, { answers: { people: [ana, ben, asLogbookReader(cem)] } }).signIn(ana);
  await press(begin);
  await expect.element(page.getByText(text)).toBeVisible();
  // The blank matters for "Change", where the field already holds "The door sticks": an "@" right
  // behind a letter counts as part of an e-mail address and offers nobody.
  await userEvent.type(field, " @");
  const offers = page.getByRole("option");
  await expect.poll(() => offers.elements().map((offer) => offer.textContent)).toEqual(readers);
});

test("where everybody can open the logbook, an entry says so", async () => {
  // Nobody here is shut out of the logbook, so the general sentence takes the place of a list of
  // names.
  drawScreen(<Notes />, { answers: { people: [ana, asLogbookReader(ben)] } }).signIn(ana);
  await press("Write");
  await expect.element(page.getByText(FOR_ALL)).toBeVisible();
});

test("a flagged note with a film is posted, and a film that was given up is removed", async () => {
  await page.viewport(390, 800);
  // Files left by another test would spoil the counts below.
  await files.remove(CAPTURED_PATH);
  const screen = drawScreen(<Notes />);
  screen.signIn();
  const film = async () => {
    await press("Write");
    await press("Open video modal");
    await press("Record a video");
    await press("Start recording");
    await press("Stop recording");
    await expect.element(page.getByRole("button", { name: "Play video" })).toBeVisible();
  };
  await film();
  // The two files are the film and the still taken from it.
  expect(await files.list(CAPTURED_PATH)).toHaveLength(2);
  await press("Close");
  await press("Discard");
  // Deleting is asynchronous, so the folder is polled until it is empty.
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);

  await film();
  await press("Toggle flag");
  // The answer is held back, so that the editor can be seen while it is posting. It has to be set
  // before "Post" is pressed.
  const posting = deferred<void>();
  screen.answers.createNote = () => posting.promise.then(() => ({ note: { id: "note" } }));
  await press("Post");
  await expect.element(page.getByRole("button", { name: "Remove" })).toBeDisabled();
  posting.resolve();
  await expect.element(field).not.toBeInTheDocument();
  // The lists must be equally long, so this also proves that the discarded film sent nothing. The
  // empty body shows that a film is enough to post.
  expect(screen.writes).toMatchObject([
    {
      name: "createNote",
      input: {
        body: "",
        flagType: "FLAGGED",
        fileExtension: "mp4",
        thumbnailPath: expect.stringMatching(/jpg$/),
      },
    },
  ]);
  // Posting leaves both files in place, unlike "Discard" above.
  expect(await files.list(CAPTURED_PATH)).toHaveLength(2);
});

test("a photo that is still being made small is given up only after a question", async () => {
  await page.viewport(390, 800);
  await files.remove(CAPTURED_PATH);
  const shrink = Promise.withResolvers<void>();
  // Bound before the spy takes its place. Calling `pictures.fit` inside the mock would call the
  // mock again without end.
  const fit = pictures.fit.bind(pictures);
  vi.spyOn(pictures, "fit").mockImplementation(async (...photo) => {
    await shrink.promise;
    return fit(...photo);
  });
  drawScreen(<Notes />).signIn();
  await press("Write");
  await press("Open camera modal");
  await press("Take a photo");
  await press("Take Picture");
  await press("Save");
  // The draft's media is "adding" at this point. That isn't null, so the draft counts as begun and
  // closing asks first, though no text was written.
  await press("Close");
  await press("Discard");
  await expect.element(field).not.toBeInTheDocument();
  // The shrinking ends only after the editor has gone, and the files it leaves must still be
  // cleared away.
  shrink.resolve();
  await expect.poll(() => files.list(CAPTURED_PATH)).toEqual([]);
});

test.each([
  ["Write", "createNote"],
  ["Change", "updateNote"],
])("a note on a list that somebody has deleted is not lost without a word (%s)", async (begin, mutation) => {
  const screen = drawScreen(<Notes />);
  // The table's second column names the mutation to refuse, so both editors go through the same
  // steps.
  screen.answers[mutation] = failing("LIST_GONE");
  screen.signIn();
  await press(begin);
  await field.fill("The door sticks");
  await page.getByRole("button", { name: "Post" }).click();
  await expect.element(page.getByText("This list was deleted or replaced by another one.")).toBeVisible();
  await expect.element(field).toHaveValue("The door sticks");
});

test("a photo that somebody has just taken waits for them, out of sight of others", async () => {
  const screen = drawScreen(<Notes />);
  const retake = page.getByRole("button", { name: "Retake" });
  screen.signIn(ana);
  await press("Write");
  await press("Open camera modal");
  await press("Take a photo");
  await press("Take Picture");
  await expect.element(retake).toBeVisible();
  screen.signOut();
  await expect.element(retake).not.toBeInTheDocument();
  screen.signIn(ben);
  await press("Write");
  // Ben's draft is empty, because drafts are kept by person, so Escape closes his editor without a
  // question.
  await userEvent.keyboard("{Escape}");
  // Ana's camera comes back by itself with the photo still waiting: "Save" is pressed without
  // opening anything again.
  screen.signIn(ana);
  await press("Save");
  await expect.element(page.getByRole("button", { name: "Show photo" })).toBeVisible();
});

test("what somebody has written is read by nobody else, and waits for them", async () => {
  const screen = drawScreen(<Notes />);
  // Keeps only `createNote` and `updateNote`, so that other mutations don't disturb the comparison
  // at the end.
  const sent = () => screen.writes.filter(({ name }) => name.endsWith("Note"));
  screen.signIn();
  // Both rounds share one screen, and Ana is signed in again at the end of the first, as the
  // second needs.
  for (const [begin, written] of [
    ["Write", "The door sticks"],
    ["Change", "The door is mended"],
  ] as const) {
    await press(begin);
    await field.fill(written);
    screen.signOut();
    await expect.element(field).not.toBeInTheDocument();
    screen.signIn(ben);
    await press("Write");
    await expect.element(field).toHaveValue("");
    await userEvent.keyboard("{Escape}");
    await expect.element(field).not.toBeInTheDocument();
    screen.signIn(ana);
    // No button is pressed here: the editor that Ana left open returns with her text.
    await expect.element(field).toHaveValue(written);
    await press("Post");
    await expect.element(field).not.toBeInTheDocument();
  }
  // One write for each round, both in Ana's name although Ben was signed in between.
  expect(sent()).toMatchObject([
    { name: "createNote", personId: ana.id },
    { name: "updateNote", personId: ana.id },
  ]);
});
