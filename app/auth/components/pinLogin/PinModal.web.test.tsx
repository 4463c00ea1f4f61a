import { combineReducers, configureStore } from "@reduxjs/toolkit";
import { Provider } from "react-redux";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { lightTheme } from "../../../components";
import { recentEntries } from "../../../core/logging";
import { keyValue } from "../../../platform/keyValue";
import { settingsReducer } from "../../../state/settings/companySettings";
import { driveClock } from "../../../testing/clock";
import { emptyPlace } from "../../../testing/place";
import { PinModal } from "./PinModal";

const onCorrectPinEntry = vi.fn();
const cancel = vi.fn();
const store = configureStore({ reducer: combineReducers({ settings: settingsReducer }) });
const time = driveClock();
const root = emptyPlace();

const open = async (pin: string) => {
  root.render(
    <Provider store={store}>
      <PinModal
        person={{ id: "maria", firstName: "Maria", lastName: "Alvarez", pin }}
        onCorrectPinEntry={onCorrectPinEntry}
        onGoBack={cancel}
        cancel={cancel}
      />
    </Provider>,
  );
  await expect.element(page.getByRole("dialog", { name: "Maria Alvarez" })).toHaveFocus();
};

beforeEach(async () => {
  vi.resetAllMocks();
  await keyValue.clear();
});

test("takes a PIN from the keyboard, after a wrong one too", async () => {
  await open("1234");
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
  await open("1234");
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

test('nobody finds the last digit of a PIN by trying one after the other with "Delete"', async () => {
  await open("9999");
  await userEvent.keyboard("0999");
  for (const digit of "0123456789") await userEvent.keyboard(`${digit}{Backspace}`);
  await userEvent.keyboard("9000");
  await expect.element(page.getByRole("status")).toHaveTextContent("Incorrect pin");
  expect(onCorrectPinEntry).not.toHaveBeenCalled();
});

test.each([
  ["one digit too few", "1212", "121", "1212"],
  ["one digit too many", "1234", "1", "1234"],
  ["a wrong PIN and part of another one", "1234", "999912", "1234"],
])(
  "whoever types their whole PIN gets in after %s, also while that is compared",
  async (_, pin, before, after) => {
    await open(pin);
    const { promise: isRead, resolve: read } = Promise.withResolvers<null>();
    const get = vi.spyOn(keyValue, "get").mockReturnValue(isRead);
    await userEvent.keyboard(before + after);
    expect(onCorrectPinEntry).not.toHaveBeenCalled();
    read(null);
    await vi.waitFor(() => expect(onCorrectPinEntry).toHaveBeenCalledOnce());
    get.mockRestore();
    await expect.element(page.getByText("4 of 4 digits")).toBeInTheDocument();
    await expect.element(page.getByRole("status")).toHaveTextContent("Enter your pin");
  },
);

test.each([
  ["a part of it", "1212", "12", "12", "12"],
  ["a wrong one", "1231", "1123", "1", "231"],
])(
  "the pad stays until a PIN that was begun anew after %s is typed to its end",
  async (_, pin, before, begun, rest) => {
    await open(pin);
    await userEvent.keyboard(before);
    await time.advance(800);
    // With these digits, the last four are the PIN already.
    await userEvent.keyboard(begun);
    // The dots are filled before the digits have been compared.
    await expect.element(page.getByRole("status")).toHaveStyle({ color: lightTheme.colors.green700 });
    for (const digit of rest) {
      await time.advance(600);
      await userEvent.keyboard(digit);
    }
    expect(onCorrectPinEntry).not.toHaveBeenCalled();
    await time.advance(1000);
    expect(onCorrectPinEntry).toHaveBeenCalledOnce();
  },
);
