import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { stopClock } from "../../testing/clock";
import { emptyPlace } from "../../testing/place";
import { DateDisplay } from "./DateDisplay";

const root = emptyPlace();

test("follows midnight", async () => {
  const time = stopClock(new Date(2026, 2, 12, 23, 59).getTime());
  root.render(<DateDisplay />);
  await expect.element(page.getByText("12 Mar")).toBeVisible();
  await expect.poll(() => time.pending).toBe(1);
  await time.advance(2 * 60_000);
  await expect.element(page.getByText("13 Mar")).toBeVisible();
  await expect.element(page.getByText("Fri")).toBeVisible();
});
