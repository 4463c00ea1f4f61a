/*
 * Checks in a real browser how the wheel scrolls and when it reports a choice. The first test
 * moves it through the owner's value, then answers its reports late, as a slow device would. The
 * second puts it into a scrolling page and sends raw mouse and touch input, to see whether the
 * page or the wheel takes each turn.
 */
import { expect, test, vi } from "vitest";
import { cdp, page } from "vitest/browser";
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
  // A row is 48 pixels high, so a `scrollTop` of 480 is position 10.
  const getPlace = () => rows.scrollTop / 48;
  await expect.poll(getPlace).toBe(10);
  draw(15);
  await expect.poll(getPlace).toBe(15);
  expect(onItemSelected).not.toHaveBeenCalled();

  // What it tells comes back when it has turned on.
  onItemSelected.mockImplementation((position: number) => setTimeout(() => draw(position), 60));
  // The wheel now passes the rows between 15 and 30 one after another, and each report comes back
  // as the owner's value 60 ms later. If the wheel followed those while turning, it would be
  // pulled back on its way to 30.
  rows.style.scrollBehavior = "smooth";
  rows.scrollTop = 30 * 48;
  await expect.poll(getPlace).toBe(30);
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "30");
});

test("follows the mouse's wheel only once the mouse has moved there, and a finger at once", async () => {
  // The shared mock was given an implementation that draws the other test's wheel, so this test
  // has its own.
  const onTurn = vi.fn();
  root.render(
    <main style={{ flex: 1, overflowY: "auto" }}>
      <div style={{ height: 200 }} />
      <WheelPicker
        {...{ data }}
        selectedItemPosition={10}
        onItemSelected={onTurn}
        accessibilityLabel="Count"
      />
      <div style={{ height: 3000 }} />
    </main>,
  );
  const screen = page.getByRole("main");
  const getPlace = () => screen.element().scrollTop;
  await expect.element(wheel).toBeVisible();
  // Raw input is placed relative to the outermost page, while the test may run in a frame within
  // it.
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const at = (y: number) => ({ x: frame.x + 100, y: frame.y + y });
  const moveTo = (y: number) => cdp().send("Input.dispatchMouseEvent", { type: "mouseMoved", ...at(y) });
  const turn = (y: number) =>
    cdp().send("Input.dispatchMouseEvent", { type: "mouseWheel", ...at(y), deltaX: 0, deltaY: 40 });
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...ys: readonly number[]) =>
    cdp().send("Input.dispatchTouchEvent", { type, touchPoints: ys.map(at) });
  /** The browser scrolls by what it has drawn. */
  const isDrawn = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));

  await moveTo(190);
  // The wheel begins 200 pixels down, just below the pointer at 190. The first turn scrolls the
  // page by 40 and brings the wheel under the resting pointer, yet the second turn must still move
  // the page.
  for (const place of [40, 80]) {
    await turn(190);
    await expect.poll(getPlace).toBe(place);
  }
  // A hand trembles.
  await moveTo(193);
  await isDrawn();
  await turn(193);
  await expect.poll(getPlace).toBe(120);
  expect(onTurn).not.toHaveBeenCalled();

  await moveTo(180);
  await isDrawn();
  await turn(180);
  // From row 10, at 480 pixels, a turn by 40 leads to 520, and 520 / 48 rounds to 11.
  await expect.poll(() => onTurn.mock.lastCall).toEqual([11]);
  // The mouse leaves the wheel first, so that the finger can't benefit from where the mouse was.
  await moveTo(400);
  await isDrawn();
  await touch("touchStart", 180);
  await isDrawn();
  for (const y of [150, 120, 90]) await touch("touchMove", y);
  await touch("touchEnd");
  await expect.poll(() => onTurn.mock.lastCall?.[0]).toBeGreaterThan(11);
  expect(getPlace()).toBe(120);
});
