import type { Locator } from "playwright-core";
import { expect, test } from "vitest";
import { openLocation } from "./location";

const { open } = await openLocation();
const tablet = await open("tablet");
const { page } = tablet;

/** A small tablet on its side, between the bars of its browser. Its keyboard leaves the page far less. */
const setKeyboard = (isUp: boolean) => page.setViewportSize({ width: 960, height: isUp ? 200 : 552 });

const isSeen = (control: Locator) =>
  control.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });

test("people see what they type on a small tablet, and can save it while the keyboard is up", async () => {
  await setKeyboard(false);
  await tablet.signIn("Maria Alvarez", "1111");
  await tablet.openList("Receiving a delivery");
  const supplier = page.getByRole("textbox", { name: "Supplier" });
  await supplier.click();
  const place = await supplier.boundingBox();
  await setKeyboard(true);
  await expect.poll(() => isSeen(supplier)).toBe(true);
  await page.keyboard.type("Cold Harbor Fish");
  await setKeyboard(false);
  await expect.poll(() => supplier.boundingBox()).toEqual(place);
  expect(await supplier.inputValue()).toBe("Cold Harbor Fish");

  await page.getByRole("button", { name: "Item menu button" }).first().click();
  await page.getByText("Logbook entry").click();
  const note = page.getByRole("textbox", { name: "Note" });
  await note.click();
  await setKeyboard(true);
  await page.keyboard.type("The driver came late");
  expect(await isSeen(note)).toBe(true);
  await page.getByRole("heading", { name: "Logbook Entry" }).hover();
  await page.mouse.wheel(0, 200);
  await expect.poll(() => isSeen(page.getByRole("button", { name: "Post" }))).toBe(true);
});
