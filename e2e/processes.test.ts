/*
 * Follows three products on one tablet through the cooling check, from the start of each list to
 * the history, with the clocks of server and tablet moved by the test. The helpers press what a
 * cook would press and share the variable `tablet`, which is replaced when the device is closed
 * and opened again. They therefore read it at each call. The steps build on each other: each later
 * state depends on the minutes passed before it.
 */
import { expect, test } from "vitest";
import { holdClocks } from "./clocks";
import { openLocation } from "./location";

const MINUTE = 60_000;

const { server, open } = await openLocation();
/**
 * Passing 0 minutes only yields the server's time. A tablet opened after the server has moved on
 * starts at that later time.
 */
const openTablet = async () => open("tablet", { time: await server.pass(0) });
let tablet = await openTablet();

const wait = (minutes: number) => holdClocks(server, [tablet]).pass(minutes * MINUTE);
const button = (name: string | RegExp) => tablet.page.getByRole("button", { name });
/** What the column says of a product's next check. The demo has a chowder of its own under way. */
const checkOf = (product: string) => button(new RegExp(`^List: ${product}`)).last();

const start = async (product: string) => {
  await tablet.press("Create list");
  await tablet.page.getByRole("radio", { name: product }).click();
  await tablet.press("Continue");
  await checkOf(product).waitFor();
  // Those that start in the same second come in any order.
  await wait(1);
};
const submit = async () => {
  await tablet.press("Submit");
  await tablet.page.getByRole("dialog").getByRole("button", { name: "Submit" }).click();
};
const measure = async (product: string, degrees: string) => {
  await checkOf(product).click();
  await tablet.page.getByRole("heading", { name: product }).waitFor();
  // "68" becomes the presses "6" and "8", then "Record".
  await tablet.press("Temperature Manual Input", ...degrees.split(""), "Record");
};

test("three products cool side by side: late, too warm while the device was off, and sold out", async () => {
  await tablet.signIn("Tom Becker", "4444");
  await tablet.page.getByRole("link", { name: "Time & Temp" }).click();
  for (const product of ["Veal stock", "Clam chowder", "Lobster salad"]) await start(product);

  await wait(100);
  await tablet.signIn("Tom Becker", "4444");
  // It may still cool in time, so whoever measures it has to do nothing else yet.
  await measure("Clam chowder", "90");
  await button("Optional action").waitFor();
  await submit();
  await measure("Veal stock", "68");
  await submit();
  await button(/^List: Veal stock.*2\/2/).waitFor();
  // It has some minutes left to get there.
  await checkOf("Clam chowder").click();
  await tablet.page.getByText("90°F").waitFor();

  await tablet.close();
  // The tablet is closed, so only the server's hour passes.
  await server.pass(60 * MINUTE);
  tablet = await openTablet();
  await tablet.page.getByRole("link", { name: "Time & Temp" }).click();
  await checkOf("Clam chowder").waitFor({ state: "hidden" });
  await tablet.signIn("Priya Raman", "3333");
  await checkOf("Lobster salad").click();
  await tablet.press("List options");
  await button(/^Product sold out/).click();
  await checkOf("Lobster salad").waitFor({ state: "hidden" });
  await button(/^Product sold out/).waitFor({ state: "hidden" });

  // The veal stock was started about 363 minutes ago by now: 3 for the starts, then 100, 60 and
  // 200.
  await wait(200);
  await button(/^List: Veal stock.*Late/).waitFor();
  await tablet.signIn("Priya Raman", "3333");
  await measure("Veal stock", "40");
  await submit();
  await tablet.page.getByText(/^Process failed\s+Clam chowder: Today at /).waitFor();

  await tablet.press("See history");
  await button(/^Veal stock/).waitFor();
  // Reading all texts doesn't wait for anything, so the row above has to be there first.
  const ended = await button(/^(Veal stock|Clam chowder|Lobster salad) /).allInnerTexts();
  // The latest start comes first, whatever ended first: the chowder failed before the salad was
  // sold out, and the veal stock ended last.
  expect(ended.map((text) => text.split("\n"))).toEqual([
    ["Lobster salad", "No temp", expect.stringContaining("Completed at"), "1/2"],
    ["Clam chowder", "90°F", "Failed", "1/2"],
    ["Veal stock", "40°F", expect.stringContaining("Completed at"), "2/2"],
  ]);
});
