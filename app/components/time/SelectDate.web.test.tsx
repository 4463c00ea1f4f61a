/*
 * Drives the date and time chip in a real browser and checks which times reach `onChangeDate` and
 * what the chip shows afterwards. `show` renders into one shared root, so a second call within a
 * test stands for an owner that passes new props while the picker is in use. The mocks outlive a
 * test and are cleared before the next one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { fromSeconds } from "../../core/time";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { shownSnackbar } from "../snackbar/SnackbarManager";
import { SelectDate } from "./SelectDate";

/**
 * Months count from 0, so `at(8, 10)` is June 8 at 10:00 in the local zone, in seconds.
 */
const at = (day: number, hour: number) => new Date(2027, 5, day, hour).getTime() / 1000;
const onChangeDate = vi.fn();
const onAllDayPress = vi.fn();
/**
 * Lists every save since the test began, so comparing it with one entry also proves that nothing
 * was saved twice.
 */
const saved = () => onChangeDate.mock.calls.map(([time]) => fromSeconds(time).format("D HH:mm"));
const button = (name: string) => page.getByRole("button", { name, exact: true });
const wheel = page.getByRole("spinbutton", { name: "Time" });

const root = emptyPlace({ fillsPage: true });
const show = (props: object = {}) =>
  root.render(
    <PromisePortal.Provider>
      <SelectDate
        title="Start"
        timestamp={at(8, 10)}
        onDatePress={() => {}}
        onChangeDate={onChangeDate}
        onAllDayPress={onAllDayPress}
        {...props}
      />
    </PromisePortal.Provider>,
  );

beforeEach(() => {
  vi.clearAllMocks();
});

test("saves the time that the wheel stands at", async () => {
  show();
  await button("Time chip").click();
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "10:00 AM");
  await wheel.getByText("10:15 AM").click();
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "10:15 AM");
  // The keys are handled by the element with the spinbutton role and not by its rows. One step
  // down then goes from 10:15 to 10:30.
  wheel.element().focus();
  await userEvent.keyboard("{ArrowDown}");
  await button("Save").click();
  expect(saved()).toEqual(["8 10:30"]);
});

test("shows and saves the latest time that it is given, but leaves a turned wheel alone", async () => {
  show();
  await expect.element(button("Time chip")).toHaveTextContent("10:00 AM");
  show({ timestamp: at(9, 11) });
  await expect.element(button("Time chip")).toHaveTextContent("11:00 AM");
  await button("Time chip").click();
  // Nobody has turned the wheel yet, so it still has to follow the owner's time.
  show({ timestamp: at(9, 12) });
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "12:00 PM");
  await wheel.getByText("12:15 PM").click();
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "12:15 PM");
  show({ timestamp: at(9, 15) });
  // Closing saves the 12:15 that was chosen by hand, not the 15:00 that arrived later. The chip
  // shows 3:00 PM nevertheless, because the mock never hands the saved time back as `timestamp`.
  await userEvent.keyboard("{Escape}");
  expect(saved()).toEqual(["9 12:15"]);
  await expect.element(button("Time chip")).toHaveTextContent("3:00 PM");
});

test("warns of a broken range after saving, and all day reports no time", async () => {
  show({ isRangeBroken: true, showPickerDefault: true });
  await button("Switch to all day").click();
  expect([onAllDayPress.mock.calls.length, saved()]).toEqual([1, []]);
  await button("Time chip").click();
  await button("Save").click();
  // A broken range doesn't hold back the save: the time is reported, and the message comes on top.
  expect(saved()).toEqual(["8 10:00"]);
  expect(shownSnackbar.get()?.message).toBe("Start date must be before end.");
});

test("can be saved on a phone that lies on its side", async () => {
  await page.viewport(844, 300);
  show({ showPickerDefault: true });
  // A ratio of 1 demands the whole button, where a visible edge would otherwise do.
  await expect.element(button("Save")).toBeInViewport({ ratio: 1 });
});
