import { cdp } from "vitest/browser";

/** Scrolls the page with a finger that begins at the left of an element. The page has heard of all of it afterwards. */
export async function scrollFrom(element: Element): Promise<void> {
  const { x, y } = element.getBoundingClientRect();
  const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...ways: readonly number[]) =>
    cdp().send("Input.dispatchTouchEvent", {
      type,
      touchPoints: ways.map((way) => ({ x: frame.x + x + 20 + way / 8, y: frame.y + y + 20 + way })),
    });
  const isHeard = new Promise((resolve) => addEventListener("touchend", resolve, { once: true }));
  await touch("touchStart", 0);
  for (const way of [30, 60, 90, 120]) await touch("touchMove", way);
  await touch("touchEnd");
  await isHeard;
}
