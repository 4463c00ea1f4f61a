import { expect } from "vitest";
import { virtualPrinters, virtualScales } from "../../app/platform/virtualDevices";
import { leaveOneThermometer, measureUntil, untilProbeIsOn } from "../measuring";
import {
  aiko,
  button,
  counter,
  daniel,
  holdProbeInto,
  kitchen,
  marcus,
  maria,
  MINUTE,
  nora,
  pass,
  phone,
  priya,
  punch,
  rowOf,
  server,
  SOUP,
} from "./restaurant";

/** Aiko has left. Nora, who takes her place, signs in on another tablet a moment later. */
export const welcomeNora = async () => {
  const { page } = counter;
  await punch(counter, maria, "Clock in", "clocked in");
  await counter.signIn(...maria);
  await counter.openArea("People");
  await button(counter, /^Aiko Tanaka/).click();
  await counter.press("Options", "Delete", "Yes, Delete", "New Person");
  const entries = { "First name": "Nora", "Last name": "Quist", PIN: nora[1] };
  for (const [name, text] of Object.entries(entries)) await page.getByRole("textbox", { name }).fill(text);
  await button(counter, /^View Roles/).click();
  await page.getByRole("checkbox", { name: "Front of house" }).click();
  await page.getByRole("dialog", { name: "Roles" }).getByRole("button", { name: "Close" }).click();
  await counter.press("Save");
  await button(counter, /^Nora Quist/).waitFor();
  await counter.press("Log out");

  await kitchen.openArea("Home");
  await rowOf(kitchen, nora, "clocked out").waitFor();
  await rowOf(kitchen, aiko, "").waitFor({ state: "detached" });
  await kitchen.signIn(...nora);
  await kitchen.page.getByRole("radio", { name: "English" }).click();
  // She reads the news at home.
  await kitchen.press("Save preference", "Exit", "Yes, exit announcements");
};

const measure = async (surroundings: number, food: string) => {
  await holdProbeInto(surroundings);
  const recorded = kitchen.page.getByRole("alert").getByText(food);
  await measureUntil(server, expect, () => recorded.isVisible());
};

export const measureBuffet = async () => {
  await leaveOneThermometer(server);
  await kitchen.openList("Buffet temperatures");
  await kitchen.press("Cut melon Probe");
  await untilProbeIsOn(server, expect, kitchen.page);
  await measure(3, "Cut melon");
  await measure(1, "Smoked salmon");
};

/** The printer with the small labels, and the one with the large ones. */
const KITCHEN_LINE = "192.168.20.41";
const COUNTER = "192.168.20.42";
const putInRoll = (labelsLeft: number | null) =>
  server.post(`${virtualPrinters}/set`, { address: KITCHEN_LINE, changes: { labelsLeft } });
const expectLabels = (count: number, printer = KITCHEN_LINE) => {
  const isThere = async (number: number) =>
    (await fetch(`${server.address}${virtualPrinters}/label/${printer}/${number}`)).ok;
  return expect.poll(async () => [await isThere(count - 1), await isThere(count)]).toEqual([true, false]);
};

/** The roll ends in the middle of it. */
export const printLabels = async () => {
  await kitchen.openArea("Labels");
  await button(kitchen, "Ready to print 2x1").waitFor();
  await putInRoll(8);
  const chowder = kitchen.page.getByRole("button", { name: "Clam chowder", exact: true });
  for (let tap = 0; tap < 10; tap++) await chowder.click();
  await expectLabels(8);
  await button(kitchen, "Out of labels 2x1").waitFor();
  await chowder.click();
  await kitchen.page.getByText(/has no labels left. Put in a new roll/).waitFor();
  await kitchen.press("OK");
  await putInRoll(null);
  await expectLabels(10);
  await kitchen.press("Sliced tomatoes");
  await expectLabels(11);

  await kitchen.press("Grab & go", "Lobster salad, by weight");
  await server.post(`${virtualScales}/set`, { changes: { load: 900 } });
  const weight = kitchen.page.getByRole("textbox", { name: "Weight" });
  await measureUntil(server, expect, async () => (await weight.inputValue()) === "1.98");
  await kitchen.press("Print");
  await expectLabels(1, COUNTER);
  // It tells its weight five times a second, also in hours that pass at once.
  await server.post(`${virtualScales}/set`, { changes: { isPluggedIn: false } });
  await kitchen.press("Log out");
};

/** Somebody has filled it up. */
export const leaveFridgeOpen = async () => {
  await server.post("/control/door", { cooler: "Bar fridge", isOpen: true });
};

/** It begins at one tablet and ends at the other. */
export const takeBreak = async () => {
  await punch(counter, priya, "Start break", "on a break");
  await pass(30 * MINUTE);
  await punch(kitchen, priya, "End break", "clocked in");
};

export const closeFridge = async () => {
  await punch(counter, marcus, "Clock out", "clocked out");
  await punch(kitchen, daniel, "Clock in", "clocked in");
  await phone.signIn(...daniel);
  await phone.openArea("Sensors");
  await button(phone, /^Bar fridge.*Temperature above 41°F/s).waitFor();
  await server.post("/control/door", { cooler: "Bar fridge", isOpen: false });
};

export const startCooling = async () => {
  await kitchen.signIn(...daniel);
  await kitchen.openArea("Time & Temp");
  await kitchen.press("Create list");
  await kitchen.page.getByRole("radio", { name: SOUP }).click();
  await kitchen.press("Continue");
  await button(kitchen, new RegExp(`^List: ${SOUP}.*1/2`)).waitFor();
};

/** Nothing more is said of it than how warm and how damp it is. */
export const findFridgeCold = async () => {
  await phone.signIn(...daniel);
  await button(phone, /^Bar fridge[^%]*%$/).waitFor();
  await phone.press("Log out");
};
