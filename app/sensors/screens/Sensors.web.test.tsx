/*
 * Draws the sensor screens in a browser against a fake server and follows one visit to a sensor
 * and back. The list has 40 entries so that the last one must be scrolled to. Its position is
 * measured before leaving and compared after the return, while its name has changed on the server
 * in between.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf } from "../../testing/answers";
import { fakeNetwork, graphQLServer } from "../../testing/network";
import { ana } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { gatewayCalled, sensorCalled } from "../../testing/sensors";
import Sensors from "./Sensors";

const network = fakeNetwork();
const onlooker = { ...ana, roles: [{ id: "cook", sensorsPermissions: { view: true } }] };

test("whoever comes back from a sensor finds the dashboard where they left it, with what is new", async () => {
  const sensors = Array.from({ length: 40 }, (_, at) => sensorCalled(`Shelf ${at + 1}`));
  const answers = {
    sensorHubs: [gatewayCalled("Office")],
    allVisualAlertDevices: connectionOf(),
    sensorDevice: { name: "Shelf 40" },
  };
  network.answer = graphQLServer({ ...answers, sensorDevices: sensors });
  const screen = drawScreen(<Sensors />, { path: "/sensors" });
  screen.signIn(onlooker as typeof ana);
  const shelf = page.getByRole("button", { name: /^Shelf 40/ });
  await expect.element(shelf).toBeInTheDocument();
  shelf.element().scrollIntoView({ block: "center" });
  const place = shelf.element().getBoundingClientRect().top;
  await shelf.click();
  await expect.element(page.getByText("Sensor Details")).toBeVisible();
  // Roles are looked up among visible elements, so this also holds for a dashboard that is still
  // mounted but hidden.
  await expect.element(shelf).not.toBeInTheDocument();

  network.answer = graphQLServer({ ...answers, sensorDevices: sensors.with(39, sensorCalled("Shelf 40b")) });
  screen.store.history.goBack();
  await expect.element(page.getByRole("button", { name: /^Shelf 40b/ })).toBeVisible();
  // The pattern `^Shelf 40` also fits "Shelf 40b", so the same locator finds the renamed button
  // and measures it anew.
  expect(shelf.element().getBoundingClientRect().top).toBe(place);
});
