import { configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Button, PromisePortal, usePromisePortal } from "../../components";
import { failing } from "../../testing/answers";
import { ana, ben } from "../../testing/people";
import { emptyPlace } from "../../testing/place";
import { drawScreen } from "../../testing/screen";
import { AddNoteContainer } from "./AddNoteContainer";
import { NoteDrawer } from "./NoteDrawer";
import { NoteEditorModal } from "./NoteEditorModal";

const root = emptyPlace();

test("what was written is thrown away only when its author says so", async () => {
  root.render(
    <Provider store={configureStore({ reducer: () => ({}) })}>
      <PromisePortal.Provider>{null}</PromisePortal.Provider>
    </Provider>,
  );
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

test("what was written before a sign-out is sent by whoever signs in for it, and changed by its author alone", async () => {
  const screen = drawScreen(<Notes />);
  const press = (name: string) => page.getByRole("button", { name }).click();
  const field = page.getByRole("textbox", { name: "Note" });
  const sent = () => screen.writes.filter(({ name }) => name.endsWith("Note"));
  screen.signIn();
  await press("Write");
  await field.fill("The door sticks");
  screen.signOut();
  await press("Post");
  await screen.enterPin(ben);
  await expect.poll(sent).toMatchObject([{ name: "createNote", personId: ben.id }]);

  screen.signIn(ana);
  await press("Change");
  await field.fill("The door is mended");
  screen.signIn(ben);
  await press("Post");
  await expect.element(page.getByText("Only its author can change a note.")).toBeVisible();
  screen.signIn(ana);
  await press("Post");
  await expect.poll(sent).toMatchObject([{}, { name: "updateNote", personId: ana.id }]);
});
