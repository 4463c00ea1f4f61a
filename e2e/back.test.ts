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
  const isThere = async (selector: string) => {
    const expression = `document.querySelector(${JSON.stringify(selector)}) !== null`;
    return (await browser.send("Runtime.evaluate", { expression })).result.value;
  };
  await expect.poll(() => isThere("[role=dialog]")).toBe(true);
  await goBack();
  await expect.poll(() => isThere("[role=dialog]")).toBe(false);
  await goBack();
  await expect.poll(() => isThere(ROW)).toBe(true);
});
