import { expect, test } from "vitest";
import { SHARED_ADDRESS } from "./browser";
import { ROW } from "./firstScreen";
import { openLocation } from "./location";

const { open } = await openLocation();
// Only the whole browser has a Back of its own.
const tablet = await open("tablet", { isWhole: true });

test("whoever goes back stays in the application, also when another page was open before it", async () => {
  const { page } = tablet;
  await page.goto(`${SHARED_ADDRESS}/virtual/printers`);
  await page.goto(SHARED_ADDRESS);
  await tablet.openArea("Labels");
  await tablet.press("Log in");

  // The browser takes a press and each question of `page` for a tap, after which its Back leads to every entry again.
  const browser = await page.context().newCDPSession(page);
  const goBack = () =>
    browser.send("Input.dispatchMouseEvent", { type: "mouseReleased", button: "back", x: 0, y: 0 });
  const read = async (expression: string) =>
    (await browser.send("Runtime.evaluate", { expression })).result.value;
  const isThere = (selector: string) => read(`document.querySelector(${JSON.stringify(selector)}) !== null`);
  await expect.poll(() => isThere("[role=dialog]")).toBe(true);
  await goBack();
  await expect.poll(() => isThere("[role=dialog]")).toBe(false);
  // A Back while the browser still returns to the screen would only end that.
  await expect.poll(() => read("history.state.position")).toBe(1);
  await goBack();
  await expect.poll(() => isThere(ROW)).toBe(true);
});
