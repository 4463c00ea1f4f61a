/*
 * Takes a trade of shifts through three devices in turn: Tom asks for it in the kitchen, Priya
 * accepts it at the prep tablet and Maria approves it in the office. Each step needs the one
 * before to have reached the server. Every device loses its connection in the middle of its step
 * and must go on from the same screen, and Tom's request also meets a failing server once.
 */
import { test } from "vitest";
import { openLocation } from "./location";
import { Tablet } from "./tablet";

const { open } = await openLocation();
const [kitchen, prep, office] = await Promise.all([open("kitchen"), open("prep"), open("office")]);

const openSchedule = async (device: Tablet, tab: string) => {
  await device.page.getByRole("link", { name: "Schedule" }).click();
  await device.page.getByText(tab, { exact: true }).click();
};
const chooseFriday = ({ page }: Tablet) => page.getByRole("button", { name: /^Friday/ }).click();

/** What somebody has on the screen waits until there is a connection again. */
const loseConnection = async (device: Tablet) => {
  // Waiting for the heading makes sure that the page has noticed the loss. Otherwise the
  // connection could be back before anything changed.
  await device.setOffline(true);
  await device.page.getByRole("heading", { name: "You’re offline." }).waitFor();
  await device.setOffline(false);
};

/** The devices ask the server for much by themselves, which has to be answered. */
const failOnce = async ({ page }: Tablet, operation: string) => {
  let hasFailed = false;
  await page.route("**/graphql", (route) => {
    // Requests pass until the body of one names the operation. That one gets a 503, and from then
    // on the flag lets everything through, so a second attempt reaches the server.
    if (hasFailed || !route.request().postData()?.includes(operation)) return route.fallback();
    hasFailed = true;
    return route.fulfill({ status: 503 });
  });
};

test("two people trade their shifts and a manager agrees, though every device loses its connection once", async () => {
  await kitchen.signIn("Tom Becker", "4444");
  await openSchedule(kitchen, "Calendar");
  await chooseFriday(kitchen);
  await kitchen.page.getByRole("button", { name: /Your shift/ }).click();
  await kitchen.press("Shift details action menu button");
  await kitchen.page.getByRole("menuitem", { name: "Trade shift" }).click();
  await kitchen.page.getByRole("textbox", { name: "Reason input" }).fill("Concert");
  await loseConnection(kitchen);
  await kitchen.press("Area to select a shift");
  await chooseFriday(kitchen);
  await kitchen.page.getByRole("button", { name: /Priya Raman/ }).click();
  await failOnce(kitchen, "tradeShift");
  // The first press meets the 503, the second repeats the request.
  await kitchen.untilTold("Trade request submitted.", () => kitchen.press("Submit request", "Try again"));

  await prep.signIn("Priya Raman", "3333");
  await openSchedule(prep, "Calendar");
  await chooseFriday(prep);
  await prep.page.getByRole("button", { name: /Your shift/ }).click();
  await prep.press("Review");
  // The reason was typed before Tom's connection went, so its arrival here shows that the form
  // kept it.
  await prep.page.getByText("Concert", { exact: true }).waitFor();
  await loseConnection(prep);
  await prep.untilTold("Trade request accepted", () => prep.press("Accept"));

  await office.signIn("Maria Alvarez", "1111");
  await openSchedule(office, "Manage");
  await office.page.getByRole("button", { name: /Want to trade shifts.*Fri,/ }).click();
  await loseConnection(office);
  await office.press("Approve button");
  await office.page.getByRole("button", { name: "Approve button" }).waitFor({ state: "detached" });

  // Tom still sees what he has asked for.
  await kitchen.press("Cancel trade");
  // The button that opens the dialog has the same name, hence the search within the dialog.
  await kitchen.untilTold("Maria has already approved this request.", () =>
    kitchen.page.getByRole("dialog").getByRole("button", { name: "Cancel trade" }).click(),
  );
});
