import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { DateDisplay } from "./DateDisplay";

const root = emptyPlace();

test("follows midnight", async () => {
  vi.useFakeTimers({ toFake: ["Date", "setInterval"], now: new Date(2026, 2, 12, 23, 59) });
  root.render(<DateDisplay />);
  await expect.element(page.getByText("12 Mar")).toBeVisible();
  await expect.poll(vi.getTimerCount).toBe(1);
  vi.advanceTimersByTime(2 * 60_000);
  await expect.element(page.getByText("13 Mar")).toBeVisible();
  await expect.element(page.getByText("Fri")).toBeVisible();
  vi.useRealTimers();
});
