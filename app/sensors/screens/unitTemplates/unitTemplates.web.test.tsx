/*
 * Checks the choice of a unit, the rule for hidden templates and the guides around the
 * installation. The screen tests draw Sensors, push an address and follow the buttons to see where
 * they lead and what the store holds. The rule for hidden templates is tested directly as a
 * function, without a screen.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { connectionOf } from "../../../testing/answers";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { drawScreen } from "../../../testing/screen";
import { GUIDES, SENSOR_ROUTES, SENSOR_UNIT_TEMPLATES, SENSORS_PATH } from "../../paths";
import { selectSensorTemplate } from "../../state/sensorTemplate";
import Sensors from "../Sensors";
import { getShownTemplates } from "./shownTemplates";

const network = fakeNetwork();
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("a new sensor's unit is chosen by where it stands", async () => {
  const template = (id: string, name: string) => ({ id, name, isActive: true, sensorZone: null });
  // The unknown icon checks that a group can still be chosen when its picture can't be drawn.
  const group = { isActive: true, hideTemplates: false, icon: "no-such-icon" };
  network.answer = graphQLServer({
    sensorTemplateGroups: connectionOf(
      { ...group, id: "kitchen", name: "Kitchen", templates: [template("cooler", "Walk-in cooler")] },
      { ...group, id: "own", name: "CUSTOM", templates: [template("other", "Other")] },
    ),
  });
  const { place, store, signIn } = drawScreen(<Sensors />, { path: SENSORS_PATH });
  // The address is pushed before signing in, so the wizard must still open there afterwards.
  store.history.push(SENSOR_UNIT_TEMPLATES);
  signIn();
  // In capitals, to show that the custom group is recognised whatever the case. It gets the
  // warning in place of the hint about nicknames.
  await button("CUSTOM").click();
  await expect.element(page.getByText(/will not be integrated with Food Safety Lists/)).toBeVisible();
  await expect.element(page.getByText("(You can nickname the sensor later.)")).not.toBeInTheDocument();
  // In the second step this leads back to the places, so Kitchen can be chosen next without
  // opening the wizard again.
  await button("Go back").click();
  await button("Kitchen").click();
  await expect.element(page.getByText("(You can nickname the sensor later.)")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await button("Walk-in cooler").click();
  expect(store.history.location).toMatchObject({
    pathname: SENSOR_ROUTES.ROOT,
    search: expect.stringContaining("sensorTemplateId=cooler") as string,
  });
  // The address carries the id and the store the name as well; the form needs both.
  expect(selectSensorTemplate(store.getState())).toEqual({ id: "cooler", name: "Walk-in cooler" });
});

test("whoever has no unit to choose goes on to the sensor's name and ID", async () => {
  // The group is active but has no templates, so it is dropped. That leaves an empty list, which
  // redirects to the form.
  const group = { id: "kitchen", name: "Kitchen", isActive: true, templates: [] };
  network.answer = graphQLServer({ sensorTemplateGroups: connectionOf(group) });
  const { store, signIn } = drawScreen(<Sensors />, { path: SENSORS_PATH });
  store.history.push(SENSOR_UNIT_TEMPLATES);
  signIn();
  await expect.poll(() => store.history.location.pathname).toBe(SENSOR_ROUTES.ROOT);
  // Nothing was chosen, so the address must not name a template.
  expect(store.history.location.search).not.toContain("sensorTemplateId");
});

test("templates for no place in particular are hidden where the group says so, unless the first one is such", () => {
  // An empty object is enough for a place, since the function only asks whether sensorZone is
  // truthy.
  const [placed, free] = [{ sensorZone: {} }, { sensorZone: null }];
  expect(getShownTemplates([placed, free, placed], true)).toEqual([placed, placed]);
  // The first template has no place, so nothing is hidden even though the flag is true. In the
  // next line the flag is false, which also keeps the whole list.
  expect(getShownTemplates([free, placed], true)).toEqual([free, placed]);
  expect(getShownTemplates([placed, free], false)).toEqual([placed, free]);
});

test("the guides lead on when they are done", async () => {
  const { place, store } = drawScreen(<Sensors />, { path: SENSORS_PATH });
  store.history.push(GUIDES.PRE_INSTALLATION_GUIDE);
  // Waits for the text that starts with "5. ", so that the guide's steps are drawn before the page
  // is examined.
  await expect.element(page.getByText(/^5\. /)).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await button("Done").click();
  expect(store.history.location.pathname).toBe(SENSORS_PATH);
  // The sensor's id is part of the path here; Done must carry it over into the query of the
  // details page.
  store.history.push(`${GUIDES.INSTALLATION_GUIDE}/freezer`);
  await expect.element(page.getByText("Tips for optimal placement")).toBeVisible();
  expect(await findFlaws(place)).toEqual([]);
  await button("Done").click();
  expect(store.history.location).toMatchObject({
    pathname: SENSOR_ROUTES.DETAILS,
    search: expect.stringContaining("sensorZoneInstanceId=freezer") as string,
  });
});
