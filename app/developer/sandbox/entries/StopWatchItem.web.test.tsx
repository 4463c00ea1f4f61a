/*
 * Renders the stopwatch sample on a clock that the test moves by hand, clicks its only button
 * three times and reads the button's name after each wait.
 */
import type { ComponentType } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { driveClock } from "../../../testing/clock";
import { emptyPlace } from "../../../testing/place";
import stopWatchItem from "./StopWatchItem";

const Sample = stopWatchItem.components.TimerItemSandbox as ComponentType;
const time = driveClock();
const root = emptyPlace({ fillsPage: true });

test("the stopwatch goes on from where it was stopped", async () => {
  root.render(<Sample />);
  // Seconds to wait after a click, and the name expected then. The 60 seconds while stopped must
  // not count: 3 + 2 = 5.
  for (const [seconds, name] of [
    [3, "Boiling Stop 00:00:03"],
    [60, "Boiling Start timer"],
    [2, "Boiling Stop 00:00:05"],
  ] as const) {
    await page.getByRole("button").click();
    await time.advance(seconds * 1000);
    await expect.element(page.getByRole("button", { name })).toBeVisible();
  }
});
