import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Button, PromisePortal, usePromisePortal } from "../../components";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { failing } from "../../testing/answers";
import { ana, ben } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { AddNoteContainer } from "./AddNoteContainer";
import { NoteDrawer } from "./NoteDrawer";
import { NoteEditorModal } from "./NoteEditorModal";

test("what was written is thrown away only when its author says so", async () => {
  drawScreen(null);
  const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
  const failure = { event: "NOT_SAVED", text: "Not saved" };
  const open = () =>
    PromisePortal.showPortalAsync(NoteDrawer, {
      title: "List note",
      saveButtonText: "Post",
      save: vi.fn(),
      failure,
    });
  const field = page.getByRole("textbox", { name: "Note" });

  const written = open();
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard("The door sticks{Escape}");
  await press("Keep writing");
  await expect.element(field).toHaveValue("The door sticks");
  await press("Close");
  await press("Discard");
  await written;

  const empty = open();
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  await empty;
  await expect.element(field).not.toBeInTheDocument();
});

const Notes = () => {
  const { showPortal } = usePromisePortal();
  const note = { noteId: "note", body: "The door sticks", author: ana };
  return (
    <>
      <Button onPress={() => showPortal(AddNoteContainer)}>Write</Button>
      <Button onPress={() => showPortal(NoteEditorModal, note)}>Change</Button>
    </>
  );
};

test("a note on a list that somebody has deleted is not lost without a word", async () => {
  const screen = drawScreen(<Notes />);
  screen.answers.createNote = failing("LIST_GONE");
  screen.signIn();
  await page.getByRole("button", { name: "Write" }).click();
  const field = page.getByRole("textbox", { name: "Note" });
  await field.fill("The door sticks");
  await page.getByRole("button", { name: "Post" }).click();
  await expect.element(page.getByText("This list was deleted or replaced by another one.")).toBeVisible();
  await expect.element(field).toHaveValue("The door sticks");
});

test("what somebody has written is read by nobody else, and waits for them", async () => {
  const screen = drawScreen(<Notes />);
  const press = (name: string) => page.getByRole("button", { name }).click();
  const field = page.getByRole("textbox", { name: "Note" });
  const sent = () => screen.writes.filter(({ name }) => name.endsWith("Note"));
  screen.signIn();
  for (const [begin, written] of [
    ["Write", "The door sticks"],
    ["Change", "The door is mended"],
  ] as const) {
    await press(begin);
    await field.fill(written);
    screen.signOut();
    await expect.element(field).not.toBeInTheDocument();
    await press("Log in with pin");
    await screen.enterPin(ben);
    await expect.poll(() => selectAuthedPersonId(screen.store.state)).toBe(ben.id);
    await expect.element(page.getByText("Whoever has begun this note can go on with it.")).toBeVisible();
    await expect.element(page.getByRole("button", { name: "Post" })).not.toBeInTheDocument();
    screen.signIn(ana);
    await expect.element(field).toHaveValue(written);
    await press("Post");
    await expect.element(field).not.toBeInTheDocument();
  }
  expect(sent()).toMatchObject([
    { name: "createNote", personId: ana.id },
    { name: "updateNote", personId: ana.id },
  ]);
});
