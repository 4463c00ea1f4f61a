import { newFinger } from "./fingers";

/** Scrolls the page with a finger that begins at the left of an element. The page has heard of all of it afterwards. */
export async function scrollFrom(element: Element): Promise<void> {
  const { x, y } = element.getBoundingClientRect();
  const isHeard = new Promise((resolve) => addEventListener("touchend", resolve, { once: true }));
  const finger = newFinger();
  await finger.touch(x + 20, y + 20);
  for (const way of [30, 60, 90, 120]) await finger.move(x + 20 + way / 8, y + 20 + way);
  await finger.lift();
  await isHeard;
}
