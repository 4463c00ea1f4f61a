import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { WheelPicker } from "./WheelPicker";

const data = Array.from({ length: 40 }, (_, position) => String(position));
const root = emptyPlace({ fillsPage: true });
const onItemSelected = vi.fn();
const draw = (selectedItemPosition: number) =>
  root.render(<WheelPicker {...{ data, selectedItemPosition, onItemSelected }} accessibilityLabel="Count" />);
const wheel = page.getByRole("spinbutton", { name: "Count" });

test("a wheel is turned by people alone, and to where they turn it on a slow device too", async () => {
  draw(10);
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "10");
  const rows = wheel.element().lastElementChild as HTMLElement;
  const getPlace = () => rows.scrollTop / 48;
  await expect.poll(getPlace).toBe(10);
  draw(15);
  await expect.poll(getPlace).toBe(15);
  expect(onItemSelected).not.toHaveBeenCalled();

  // What it tells comes back when it has turned on.
  onItemSelected.mockImplementation((position: number) => setTimeout(() => draw(position), 60));
  rows.style.scrollBehavior = "smooth";
  rows.scrollTop = 30 * 48;
  await expect.poll(getPlace).toBe(30);
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "30");
});
