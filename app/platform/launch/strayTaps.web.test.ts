/*
 * Double-clicks buttons that are made without React and replace each other, so that the second
 * click of a pair can meet a new one in the same place.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { dropStrayTaps } from "./strayTaps.web";

test("the second of two quick taps presses what the first one has pressed, or nothing", async () => {
  dropStrayTaps();
  const pressed: string[] = [];
  const show = (name: string, next?: string) => {
    const button = document.createElement("button");
    button.textContent = name;
    button.onclick = () => {
      pressed.push(name);
      if (next) show(next);
    };
    document.body.replaceChildren(button);
  };

  show("List", "Done");
  await page.getByRole("button", { name: "List" }).dblClick();
  expect(pressed).toEqual(["List"]);
  await page.getByRole("button", { name: "Done" }).dblClick();
  // "Done" stays where it is, so both of its clicks count.
  expect(pressed).toEqual(["List", "Done", "Done"]);
});
