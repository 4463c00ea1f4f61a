import { useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { onLocalDay } from "../../core/time";
import { findFlaws } from "../../testing/findFlaws";
import { emptyPlace } from "../../testing/place";
import { DateTimePicker } from "./DateTimePicker";

const root = emptyPlace({ fillsPage: true });
const Picker = () => {
  const [date, setDate] = useState(onLocalDay("2026-03-11 10:00"));
  return <DateTimePicker mode="time" date={date} onDateChange={setDate} />;
};
const field = (name: string) => page.getByRole("textbox", { name });
const time = page.getByRole("status");

test("a time is typed without a tap in between, and steps go on from there", async () => {
  root.render(<Picker />);
  await field("Hour").click();
  await userEvent.keyboard("630");
  await expect.element(time).toHaveTextContent("6:30 AM");
  await page.getByRole("button", { name: "AM or PM: later" }).click();
  await expect.element(time).toHaveTextContent("6:30 PM");

  for (const typed of ["230", "2:30", "130", "1:30", "12:30"]) {
    await field("Hour").click();
    await userEvent.keyboard(typed);
    await expect.element(time).toHaveTextContent(`${typed.replace(/:?30$/, "")}:30 PM`);
  }

  // A digit may be the first of two. What no time has begins anew.
  await field("Hour").click();
  await userEvent.keyboard("11");
  await expect.element(field("Minute")).toHaveFocus();
  await userEvent.keyboard("75");
  await expect.element(time).toHaveTextContent("11:05 PM");
  await userEvent.keyboard("{ArrowUp}");
  await expect.element(field("Minute")).toHaveValue("06");
  await field("Hour").fill("");
  await page.getByRole("button", { name: "Minute: earlier" }).click();
  await expect.element(field("Hour")).toHaveValue("11");
  await expect.element(time).toHaveTextContent("11:05 PM");
  expect(await findFlaws(document.body)).toEqual([]);
});

test("offers no day before the first one", async () => {
  const Days = () => {
    const [date, setDate] = useState(onLocalDay("2026-03-11 08:00"));
    const startDate = onLocalDay("2026-03-10 14:00");
    return <DateTimePicker mode="datetime" date={date} startDate={startDate} onDateChange={setDate} />;
  };
  root.render(<Days />);
  const earlier = page.getByRole("button", { name: "Day: earlier" });
  await earlier.click();
  await expect.element(page.getByText("Tue, Mar 10, 2026")).toBeVisible();
  await expect.element(earlier).toBeDisabled();
  await page.getByRole("button", { name: "Day: later" }).click();
  await expect.element(earlier).toBeEnabled();
});
