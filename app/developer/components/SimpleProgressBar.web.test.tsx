/*
 * Checks in a real browser that the bar's label and its filled width agree with the percentage.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { SimpleProgressBar } from "./SimpleProgressBar";

test.each([
  [0, "0.0%", 0],
  ["7", "7.0%", 7],
  [42.25, "42.3%", 42.25],
  [100, "100.0%", 100],
  [120, "120.0%", 100],
])("%s per cent are told, and fill as much of the bar", async (percent, text, filled) => {
  drawScreen(<SimpleProgressBar percent={percent} color="red" style={{ width: 202 }} />);
  const label = page.getByText(text, { exact: true });
  await expect.element(label).toBeVisible();
  const box = label.element().parentElement!;
  const { right } = box.firstElementChild!.getBoundingClientRect();
  const { left, width } = box.getBoundingClientRect();
  // Borders take 2 of the 202 pixels, leaving 200. So 42.25 fills 84.5 of them, and 120 would fill
  // 240 but is capped at 200, which is 100 per cent.
  expect((100 * Math.min(right - left - 1, width - 2)) / (width - 2)).toBeCloseTo(filled, 0);
});
