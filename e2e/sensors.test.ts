import type { Locator, Request } from "playwright-core";
import { test } from "vitest";
import { holdClocks } from "./clocks";
import { openLocation } from "./location";

const { server, open } = await openLocation();
const time = await server.pass(0);
const tablet = await open("tablet", { time });
const { page } = tablet;
const { move } = holdClocks(server, [tablet]);

const MINUTE = 60_000;

/** Nobody answers a request of that operation, until the device has given up. */
const stall = async (operation: string, send: () => Promise<void>) => {
  const isOfIt = (request: Request) => Boolean(request.postData()?.includes(operation));
  const isSent = page.waitForRequest(isOfIt);
  await page.route("**", (route) => (isOfIt(route.request()) ? undefined : route.fallback()));
  await send();
  await isSent;
  await move(MINUTE);
  await page.unrouteAll();
};

/** New readings may bring it first, and the button is gone then. */
const retryFor = (awaited: Locator) => Promise.race([tablet.press("Retry"), awaited.waitFor()]);

test("a sensor is set up from its box to its first reading, though each step fails once", async () => {
  await tablet.signIn("Maria Alvarez", "1111");
  await tablet.openArea("Sensors");
  await tablet.press("Add");

  await stall("SensorTemplatesContainer_online_Query", () => page.getByText("Connect Sensor").click());
  await retryFor(page.getByRole("button", { name: "Bar", exact: true }));
  await tablet.press("Bar");

  await stall("SetupContent_online_Query", () => tablet.press("Bar cooler"));
  await retryFor(page.getByRole("textbox", { name: "Sensor ID" }));

  // The camera sees a code that is no sensor's.
  await tablet.press("Save");
  await page.getByText("This sensor has not been preconfigured for Kevra.").waitFor();
  await tablet.press("OK");
  await page.getByRole("textbox", { name: "Sensor ID" }).fill("a840410000000077");
  await page.getByRole("textbox", { name: "Name" }).fill("Oysters");
  await stall("createSensorDevices", () => tablet.press("Save"));
  await tablet.press("Try again", "Done");

  // It is heard first, and shows by itself afterwards.
  await move(2 * MINUTE);
  await move(2 * MINUTE);
  await page.getByRole("button", { name: /^Oysters.*\d°F/s }).waitFor();
});
