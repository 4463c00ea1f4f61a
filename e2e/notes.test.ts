/*
 * Follows a logbook note from the tablet, where it is posted without a network, to the phone,
 * where it is resolved, and back. The clocks of the server and both devices are moved by the test,
 * so a night passes at once. At the end the tablet refuses the note to one person and shows it to
 * another.
 */
import { expect, test } from "vitest";
import { holdClocks } from "./clocks";
import { openLocation } from "./location";
import { Tablet } from "./tablet";
import { getTime, timeUntil } from "./time";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

const { server, open } = await openLocation();
/**
 * The server goes to 22 o'clock first, and both devices open with the time it returns.
 */
const time = await server.pass(timeUntil(getTime(), 22));
const [tablet, phone] = await Promise.all([
  open("tablet", { time }),
  open("phone", { screen: "phone", time }),
]);
const { setOffline, move } = holdClocks(server, [tablet, phone]);

const LIST = "Receiving a delivery";
const TEXT = "The driver came without ice";
const noteOn = ({ page }: Tablet) => page.getByRole("button", { name: /View appended logbook note$/ });

test("what was flagged at night without a network is read, answered and resolved in the morning, by whom it is for", async () => {
  await setOffline(true);
  await tablet.signIn("Priya Raman", "3333");
  await tablet.openList(LIST);
  await tablet.page.getByRole("button", { name: "Item menu button" }).first().click();
  await tablet.page.getByText("Logbook entry").click();
  await tablet.page.getByRole("textbox", { name: "Note" }).fill(TEXT);
  await tablet.press("Flag", "Post");
  await noteOn(tablet).waitFor();
  // Nine hours after 22 o'clock it is about seven in the morning.
  await move(9 * HOUR);
  await setOffline(false);

  await phone.signIn("Daniel Okafor", "2222");
  await phone.openList(LIST);
  // The note arrives in the morning but has to keep the time of its writing, such as 10:01pm.
  await expect.poll(() => noteOn(phone).textContent()).toMatch(/Priya Raman.* at 10:\d\dpm/);
  await noteOn(phone).click();
  await phone.page.getByRole("textbox", { name: "Comment" }).fill("They bring it at nine");
  await phone.press("Resolve");
  await phone.page.getByText("They bring it at nine").waitFor();

  await tablet.page.getByText("Resolved").waitFor();
  await noteOn(tablet).click();
  await tablet.enterPin("Tom Becker", "4444");
  await tablet.page.getByText("You must be a logbook admin to view this log entry.").waitFor();
  // Logging out makes the next tap ask for a PIN again.
  await tablet.press("Close", "Log out");
  await noteOn(tablet).click();
  await tablet.enterPin("Priya Raman", "3333");
  const comment = tablet.page.getByText("They bring it at nine");
  await comment.waitFor();
  // After an hour without a touch the opened note has to be gone from the screen.
  await move(HOUR);
  await comment.waitFor({ state: "detached" });
});
