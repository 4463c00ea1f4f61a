import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { recentEntries } from "../../../core/logging";
import { settingsReducer } from "../../../state/settings/companySettings";
import { emptyPlace } from "../../../testing/place";
import { PinModal } from "./PinModal";

const onCorrectPinEntry = vi.fn();
const cancel = vi.fn();
const store = configureStore({ reducer: combineReducers({ settings: settingsReducer }) });
const root = emptyPlace();

beforeEach(async () => {
  vi.resetAllMocks();
  root.render(
    <Provider store={store}>
      <PinModal
        person={{ id: "maria", firstName: "Maria", lastName: "Alvarez", pin: "1234" }}
        onCorrectPinEntry={onCorrectPinEntry}
        onGoBack={cancel}
        cancel={cancel}
      />
    </Provider>,
  );
  await expect.element(page.getByRole("dialog", { name: "Maria Alvarez" })).toHaveFocus();
});

test("takes a PIN from the keyboard, after a wrong one too", async () => {
  await userEvent.keyboard("12{Backspace}");
  await expect.element(page.getByText("1 of 4 digits")).toBeInTheDocument();
  await userEvent.keyboard("999");
  await expect.element(page.getByRole("status")).toHaveTextContent("Incorrect pin");
  await userEvent.keyboard("123");
  expect(onCorrectPinEntry).not.toHaveBeenCalled();
  await userEvent.keyboard("4");
  await vi.waitFor(() => expect(onCorrectPinEntry).toHaveBeenCalledOnce());
  await expect.element(page.getByRole("status")).toHaveTextContent("Enter your pin");
  const entry = recentEntries().findLast(({ signature }) => signature === "user_login");
  expect(entry?.fields).toMatchObject({ invalidPinCount: 1, keypadDeleteCount: 1, wasCancelled: 0 });
  await userEvent.keyboard("{Escape}");
  expect(cancel).toHaveBeenCalledOnce();
});

test("rests after five wrong entries, and can still be left", async () => {
  for (let tries = 0; tries < 5; tries += 1) {
    for (const digit of "9999") await page.getByRole("button", { name: digit, exact: true }).click();
    await expect.element(page.getByRole("status")).not.toHaveTextContent("Enter your pin");
  }
  await expect.element(page.getByRole("status")).toHaveTextContent("Try again in 5 minutes");
  await expect.element(page.getByRole("button", { name: "1", exact: true })).toBeDisabled();
  await userEvent.keyboard("1234");
  expect(onCorrectPinEntry).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "Cancel" }).click();
  expect(cancel).toHaveBeenCalledOnce();
});
