import { expect } from "vitest";
import {
  button,
  counter,
  daniel,
  kitchen,
  maria,
  MINUTE,
  move,
  phone,
  punch,
  setOffline,
  SOUP,
  submitList,
  tom,
} from "./restaurant";

const TRUCK = "The truck is clean and cold";
export const NOTE = "The left fryer heats slowly";

/** What is entered without a network is there at once, and on the other devices as soon as there is one. */
export const workWithoutNetwork = async () => {
  const { page } = kitchen;
  await setOffline(true);
  await button(kitchen, /NO INTERNET/).waitFor();
  await kitchen.signIn(...tom);
  await kitchen.openArea("Time & Temp");
  await kitchen.openList(SOUP);
  await kitchen.press("Temperature Manual Input", "3", "9", "Record");
  await submitList(kitchen);
  await kitchen.openArea("Lists");
  await kitchen.openList("Receiving a delivery");
  const truck = page.getByRole("checkbox", { name: TRUCK });
  await truck.click();
  await kitchen.untilSaved(truck);
  await reportFreezer();
  await writeNote();
  await kitchen.press("Log out");
  await setOffline(false);
  await move(MINUTE);
};

/** All of it has reached the others. */
export const readOnPhone = async () => {
  await phone.signIn(...maria);
  await phone.openArea("Lists");
  await phone.openList("Receiving a delivery");
  await expect
    .poll(() => phone.page.getByRole("checkbox", { name: TRUCK }).getAttribute("aria-checked"))
    .toBe("true");
  await phone.openArea("Work Orders");
  await phone.press("Back button", "Closed work orders");
  await button(phone, /^Freezer door hangs/).click();
  await button(phone, "Item photo result").locator("img").waitFor({ state: "attached" });
  await phone.press("Log out");
};

/** Reported, photographed and closed. */
const reportFreezer = async () => {
  const { page } = kitchen;
  const choose = async (item: string, option: string) => {
    await page.getByRole("group", { name: item }).getByRole("button", { name: "Select" }).click();
    await page.getByRole("radio", { name: option }).click();
  };
  await kitchen.openArea("Work Orders");
  await kitchen.press("Create work order");
  await button(kitchen, /^Building and plumbing/).click();
  await page.getByRole("textbox", { name: "Title" }).fill("Freezer door hangs");
  await kitchen.press("Save");
  await choose("Where is it?", "Prep kitchen");
  await page.getByRole("textbox", { name: "What is wrong?" }).fill("The upper hinge was loose");
  await kitchen.press("Photo Take photo button", "Take Picture", "Save");
  await choose("Priority", "High");
  await kitchen.press("Close work order", "Yes");
  await page.getByText("Select a work order.").waitFor();
};

/** For whoever works here tomorrow. */
const writeNote = async () => {
  await kitchen.openArea("Logbook");
  await kitchen.press("Create entry");
  await kitchen.page.getByRole("textbox", { name: "Note" }).fill(NOTE);
  await kitchen.press("Flag", "Post");
  await button(kitchen, new RegExp(NOTE)).waitFor();
};

export const lookBack = async () => {
  const { page } = counter;
  await counter.signIn(...maria);
  await counter.openArea("Lists");
  await counter.press("Back button", "Today");
  await button(counter, /^List: Cooler and freezer temperatures.*Submitted/).click();
  await page
    .getByText(/^Priya Raman/)
    .first()
    .waitFor();
  await counter.openArea("Reports");
  await counter.press("Daily Sanitization Report");
  await page
    .frameLocator('iframe[title="Daily Sanitization Report"]')
    .getByText(/^Harborside Kitchen: \d of \d cleaning lists are done today/)
    .waitFor();
  await counter.press("Close");
};

export const planTomorrow = async () => {
  const { page } = counter;
  await counter.openArea("Settings");
  for (const name of [/^Lists /, /^List Schedules /, /^Cooling log/]) await button(counter, name).click();
  await counter.press("Schedule lists");
  await button(counter, /^Display at/).click();
  await page.getByRole("textbox", { name: "Hour" }).fill("5");
  await counter.press("AM or PM: later", "SAVE");
  await button(counter, /^Cooling log 5 AM/).waitFor();
  await counter.press("Log out");
  await punch(counter, maria, "Clock out", "clocked out");
};

export const closeKitchen = async () => {
  for (const person of [daniel, tom]) await punch(counter, person, "Clock out", "clocked out");
};
