import { configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { PromisePortal } from "../../components";
import { emptyPlace } from "../../testing/place";
import { NoteDrawer } from "./NoteDrawer";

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
