/*
 * Checks what the screen makes of the requests it is given, with the database read replaced by a
 * mock. The first test covers labels, times and errors, the second a read that fails.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { stopClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { drawScreen } from "../../../testing/screen";
import CloudPrinting from "./CloudPrinting";
import { readCloudPrints } from "./readCloudPrints";

// Vitest lifts this above the imports, so the screen gets the mocked function too. Each test has
// to give it a result before drawing.
vi.mock("./readCloudPrints");

test("a request shows its labels, its times and why it failed", async () => {
  await page.viewport(390, 844);
  // Months count from 0, so this is 9 March, 14:10 in local time, which keeps the expected text
  // the same in all time zones.
  stopClock(new Date(2026, 2, 9, 14, 10).getTime());
  const createTime = new Date(2026, 2, 9, 14, 5, 7).getTime() / 1000;
  // Completed at 14:05:12, which is 4 minutes and 48 seconds before the stopped clock and reads
  // "4m ago".
  const request = { createTime, completionTime: createTime + 5, errorCode: null };
  vi.mocked(readCloudPrints).mockResolvedValue([
    { ...request, id: "1", labelNames: ["Tomato soup", "Lobster salad"] },
    { ...request, id: "2", labelNames: [], completionTime: null, errorCode: "CLOUD_PRINT_JOB_TIMEOUT" },
  ]);
  const { place } = drawScreen(<CloudPrinting />);
  await expect.element(page.getByText("Recent Cloud Prints")).toBeVisible();
  await expect.element(page.getByText("Tomato soup, Lobster salad")).toBeVisible();
  // Runs of white space become one space, as the texts and badges stand in elements of their own.
  expect(place.innerText.replaceAll(/\s+/g, " ")).toContain(
    "Created: 3/9 14:05:07 Completed: 4m ago Label not found Created: 3/9 14:05:07 Completed: not yet CLOUD_PRINT_JOB_TIMEOUT",
  );
  expect(await findFlaws(place)).toEqual([]);
});

test("requests that can't be read are none", async () => {
  vi.mocked(readCloudPrints).mockRejectedValue(new SyntaxError("data"));
  drawScreen(<CloudPrinting />);
  await expect.element(page.getByText("Nothing to show")).toBeVisible();
});
