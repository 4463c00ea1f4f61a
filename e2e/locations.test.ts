/*
 * Takes one tablet through two locations of the same server and checks that no entry is lost when
 * the server refuses, stops or comes back. Both tests share the tablet and the server. The second
 * starts on the settings page where the first stops, with both locations still on the device, so
 * they have to run in this order. The helpers work through the page as a person does and wait for
 * a visible sign before they go on.
 */
import { expect, test } from "vitest";
import { connect } from "./entrance";
import { openLocation } from "./location";

const { server, open } = await openLocation();
const tablet = await open("tablet");

const HARBOR = "Harborside Kitchen";
const MILL = "Old Mill Kitchen";
const LIST = "Receiving a delivery";
const ITEM = "The truck is clean and cold";

const button = (name: string | RegExp) => tablet.page.getByRole("button", { name });
const checkmark = () => tablet.page.getByRole("checkbox", { name: ITEM });
const answer = async () => {
  await tablet.openList(LIST);
  await checkmark().click();
  await tablet.untilSaved(checkmark());
};
const expectAnswered = async () => {
  await tablet.openList(LIST);
  await expect.poll(() => checkmark().getAttribute("aria-checked")).toBe("true");
};
const openSettings = async (page: string) => {
  await tablet.openArea("Settings");
  // The title has to be followed by a space, so "About" finds a button whose name goes on after
  // that word.
  await button(new RegExp(`^${page} `)).click();
};
/**
 * `answers` are the buttons to press after the name. "Continue" is needed while entries wait to be
 * sent, and nothing once they have arrived. The switch is done when a button begins with the name
 * and a full stop.
 */
const switchTo = async (name: string, ...answers: readonly string[]) => {
  await openSettings("Locations");
  await tablet.press(name, ...answers);
  await button(new RegExp(`^${name}\\.`)).waitFor();
};
const askToRemove = async (name: string) => {
  await openSettings("Locations");
  // The name can be on several buttons, and the last is taken. Its parent narrows the search to
  // this location's own actions.
  const row = button(name).last().locator("..");
  await row.getByRole("button", { name: "Location actions" }).click();
  await tablet.press("Remove location");
};

test("what was entered at two locations stays until their server has it", async () => {
  // The answer is refused when it is sent, so it is still waiting when the pop-up speaks of it.
  await server.addFault({ kind: "fail", status: 503, path: "/api/syncUp" });
  await tablet.signIn("Maria Alvarez", "1111");
  await answer();

  await openSettings("Locations");
  await tablet.press("Add Location");
  await tablet.page.getByText(/^What was entered at Harborside Kitchen waits on this device/).waitFor();
  await tablet.press("Continue");
  // A weak line: each part is asked for three times.
  await server.addFault({ kind: "fail", status: 503, path: "/api/syncDownInitial", times: 3 });
  await connect(tablet.page, "MILL");
  await tablet.press("Go to another location", HARBOR);
  await expectAnswered();
  await switchTo(MILL, "Continue");
  await tablet.signIn("Robin Keller", "9999");
  await answer();

  // Without the server, the first location has to open from what the device holds.
  await server.stop();
  await switchTo(HARBOR, "Continue");
  await expectAnswered();
  await tablet.signIn("Maria Alvarez", "1111");
  await askToRemove(MILL);
  await tablet.page
    .getByText(/^Data on this device has not finished syncing .* reset Old Mill Kitchen/)
    .waitFor();
  await tablet.press("Cancel", "Cancel");
  await openSettings("About");
  await button(/^Update, disconnect/).click();
  await button(/^Disconnect from the location/).click();
  await tablet.page.getByText(/^You cannot disconnect from your current location/).waitFor();

  // The same pop-up asks as soon as everything has arrived.
  await server.start();
  await tablet.page.getByText(/^All data associated with Harborside Kitchen will be deleted/).waitFor();
  // Cancelled, because the next test needs both locations.
  await tablet.press("CANCEL");
});

test("a reset brings everything back, and a location that is left is gone", async () => {
  await button(/^Update, disconnect/).click();
  await button(/^Reset the app/).click();
  await tablet.press("RESET");
  await button("Log in").waitFor();
  await expectAnswered();

  await switchTo(MILL);
  await expectAnswered();
  await openSettings("About");
  const unsent = tablet.page.getByText("Waiting to be sent").locator("..");
  await unsent.getByText("Nothing").waitFor();
  await switchTo(HARBOR);
  await tablet.signIn("Maria Alvarez", "1111");
  await askToRemove(MILL);
  await tablet.page.getByText(`All data associated with ${MILL} will be deleted from this device.`).waitFor();
  await tablet.press("Delete");
  // The second actions button goes away when one location is left.
  await button("Location actions").nth(1).waitFor({ state: "detached" });

  // The last one can be left without a network too.
  await server.stop();
  await askToRemove(HARBOR);
  await button(/^(Delete|Remove)$/).click();
  await button("Connect to a location").waitFor();
});
