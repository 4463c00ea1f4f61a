import { useState } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { type DateTime, fromSeconds } from "../../core/time";
import { DateRangePicker } from "./DateRangePicker";

const on = (month: number, day: number) => fromSeconds(new Date(2027, month - 1, day).getTime() / 1000);
const dayButton = (name: string) => page.getByRole("button", { name, exact: true });

let root: Root;
let chosen: readonly (string | undefined)[];
const onInvalidPress = vi.fn();

const Screen = ({ isSingleDayPicker = false }) => {
  const [[start, end], setDays] = useState<readonly (DateTime | undefined)[]>([]);
  return (
    <DateRangePicker
      startDate={start}
      endDate={end}
      maxStartDate={on(3, 10)}
      maxEndDate={on(5, 5)}
      invalidTimestamps={[on(3, 17).unix()]}
      isSingleDayPicker={isSingleDayPicker}
      onInvalidPress={onInvalidPress}
      onChange={(days) => {
        chosen = days.map((day) => day?.format("MM-DD"));
        setDays(days);
      }}
    />
  );
};

beforeEach(() => {
  onInvalidPress.mockClear();
  const place = document.body.appendChild(document.createElement("div"));
  place.style.cssText = "display: flex; width: 390px; height: 600px";
  root = createRoot(place);
});
afterEach(() => root.unmount());

test("chooses a range, and says why a day cannot be chosen", async () => {
  root.render(<Screen />);
  await dayButton("Monday, March 15, 2027").click();
  await dayButton("Thursday, March 18, 2027").click();
  expect(chosen).toEqual(["03-15", "03-18"]);
  await expect.element(dayButton("Thursday, March 18, 2027")).toHaveAttribute("aria-pressed", "true");

  await dayButton("Tuesday, March 9, 2027").click({ force: true });
  await dayButton("Wednesday, March 17, 2027").click({ force: true });
  expect(onInvalidPress.mock.calls).toEqual([
    [{ isInvalidDate: false, isOutOfRange: true }],
    [{ isInvalidDate: true, isOutOfRange: false }],
  ]);
  expect(chosen).toEqual(["03-15", "03-18"]);
});

test("is used by keyboard: one stop a month, arrows from day to day into the next one", async () => {
  root.render(<Screen isSingleDayPicker />);
  await expect.element(dayButton("Wednesday, March 10, 2027")).toBeVisible();
  await userEvent.tab();
  while (!document.activeElement?.ariaLabel) await userEvent.tab();
  await expect.element(dayButton("Wednesday, March 10, 2027")).toHaveFocus();
  await userEvent.keyboard("{ArrowDown}{ArrowDown}{ArrowDown}{ArrowRight}{Enter}");
  expect(chosen).toEqual(["04-01"]);
});

test("begins at the month of the start, whatever stands above the first one", async () => {
  root.render(
    <DateRangePicker
      startDate={on(8, 15)}
      maxStartDate={on(3, 10)}
      maxEndDate={on(12, 31)}
      subHeader={<div style={{ height: 150 }} />}
      onChange={() => {}}
    />,
  );
  const topOf = (id: string) => page.getByTestId(id).element().getBoundingClientRect().top;
  await expect.poll(() => topOf("month-2027-08-01") - topOf("date-range-picker")).toBe(0);
});

test("a month's title stays above the day that was chosen in it, also by keyboard", async () => {
  root.render(
    <div style={{ display: "flex", height: 260 }}>
      <DateRangePicker
        isSingleDayPicker
        autoScrollOnSelect
        startDate={on(5, 26)}
        maxStartDate={on(3, 10)}
        maxEndDate={on(12, 31)}
        onChange={() => {}}
      />
    </div>,
  );
  const edgesOf = (id: string) => page.getByTestId(id).element().getBoundingClientRect();
  const titleOffset = () => edgesOf("month-title-2027-05-01").top - edgesOf("date-range-picker").top;
  await expect.poll(titleOffset).toBe(0);
  dayButton("Wednesday, May 26, 2027").element().focus();
  await userEvent.keyboard("{ArrowUp}");
  await expect.element(dayButton("Wednesday, May 19, 2027")).toHaveFocus();
  const { bottom } = edgesOf("month-title-2027-05-01");
  await expect.poll(() => edgesOf("month-2027-05-01-day-19").top).toBeGreaterThan(bottom);
});
