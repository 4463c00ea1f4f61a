import { configureStore } from "@reduxjs/toolkit";
import { useState } from "react";
import { Provider } from "react-redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { type PopupProps, PromisePortal, Toaster } from "../../components";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { setContextInfo } from "../../core/context";
import { recentEntries } from "../../core/logging";
import { deferred } from "../../testing/deferred";
import { emptyPlace } from "../../testing/place";
import { useSave } from "./useSave";

const write = vi.fn<(text: string) => Promise<void>>();

const Form = () => {
  const [text, setText] = useState("");
  const { save, isSaving } = useSave(() => write(text), {
    event: "TEXT_NOT_SAVED",
    text: ({ message }) => `Not saved: ${message}`,
  });
  return (
    <>
      <input aria-label="Text" value={text} onChange={(event) => setText(event.target.value)} />
      <button type="button" disabled={isSaving} onClick={() => void save()}>
        Save
      </button>
    </>
  );
};

const Popup = ({ cancel }: PopupProps) => (
  <>
    <Form />
    <button type="button" onClick={cancel}>
      Close
    </button>
  </>
);

const root = emptyPlace();
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = page.getByRole("textbox", { name: "Text" });

beforeEach(() => {
  write.mockReset();
  setContextInfo({ personId: "ana" });
  root.render(
    <Provider store={configureStore({ reducer: () => ({ toaster: { toastList: [] } }) })}>
      <PromisePortal.Provider>
        <Form />
      </PromisePortal.Provider>
      <Toaster />
    </Provider>,
  );
});
afterEach(() => SnackbarManager.hide());

test("a failure is told and logged, and a second try saves what the form holds by then", async () => {
  const first = deferred();
  write.mockReturnValueOnce(first.promise as Promise<void>).mockResolvedValueOnce();
  await field.fill("Tomato");
  await button("Save").click();
  await expect.element(button("Save")).toBeDisabled();
  first.reject(new Error("disk full"));
  await expect.element(page.getByText("Not saved: disk full")).toBeVisible();
  await expect.element(button("Save")).toBeEnabled();
  expect(recentEntries().at(-1)).toMatchObject({ signature: "TEXT_NOT_SAVED", level: "error" });

  await field.fill("Tomato soup");
  await button("Try again").click();
  await expect.element(page.getByText("Not saved: disk full")).not.toBeInTheDocument();
  expect(write.mock.calls).toEqual([["Tomato"], ["Tomato soup"]]);
});

test("nobody else saves what somebody could not", async () => {
  write.mockRejectedValueOnce(new Error("disk full"));
  await button("Save").click();
  await expect.element(button("Try again")).toBeVisible();
  setContextInfo({ personId: "ben" });
  await expect.element(button("Try again")).not.toBeInTheDocument();
  await expect.element(page.getByText("Not saved: disk full")).toBeVisible();
});

test("a form that is closed takes its failure with it", async () => {
  write.mockRejectedValueOnce(new Error("disk full"));
  const closed = PromisePortal.showPortalAsync(Popup, {});
  await button("Save").click();
  await expect.element(button("Try again")).toBeVisible();
  await button("Close").click();
  await closed;
  await expect.element(button("Try again")).not.toBeInTheDocument();
});
