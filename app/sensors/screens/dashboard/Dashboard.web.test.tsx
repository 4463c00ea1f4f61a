/*
 * Draws the whole sensors screen in a browser against a fake GraphQL server and a driven clock,
 * and checks it by what people can read and press. A test begins with draw, which sets the
 * answers, opens the screen and signs somebody in. Later calls of answerWith change only what the
 * server says, so the screen learns of it by its next poll or by a button such as Retry.
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { darkTheme } from "../../../components";
import { NETWORK_STATUS } from "../../../core/constants";
import { inZone } from "../../../core/time";
import { keyValue } from "../../../platform/keyValue";
import { setSettings } from "../../../state/settings/companySettings";
import { updateSyncItem } from "../../../state/syncInfo";
import { connectionOf, failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { alertOn, gatewayCalled, minutesAgo, readingOf, sensorCalled } from "../../../testing/sensors";
import { POLLING_INTERVAL_SECONDS } from "../../constants";
import { SensorsMainContainer } from "./SensorsMainContainer";

const time = driveClock();
const network = fakeNetwork();

/**
 * May look at sensors but is no sensor admin, so the buttons that add or set up something stay
 * disabled.
 */
const onlooker = { ...ana, roles: [{ id: "cook", sensorsPermissions: { view: true } }] };
const admin = {
  ...ana,
  roles: [{ id: "chef", isSensorAdmin: true, sensorsPermissions: { view: true, editAlerts: true } }],
};

/**
 * Every draw replaces it, and the helpers below read it when they are called, so they follow the
 * screen opened last.
 */
let screen: TestScreen;
/**
 * The given fields come last and win over the defaults: an empty account but for one gateway
 * called Office.
 */
const answerWith = (answers: Fields) => {
  network.answer = graphQLServer({
    sensorDevices: [],
    sensorHubs: [gatewayCalled("Office")],
    allVisualAlertDevices: connectionOf(),
    ...answers,
  });
};
/**
 * Null leaves nobody signed in; leaving the person out signs in the admin.
 */
const draw = (answers: Fields, person: object | null = admin) => {
  answerWith(answers);
  screen = drawScreen(<SensorsMainContainer />, { path: "/sensors" });
  if (person) screen.signIn(person as typeof ana);
};
const button = (name: string | RegExp) => page.getByRole("button", { name });
const path = () => screen.store.history.location.pathname;
/**
 * A string has to be the whole text of the element, not just a part of it.
 */
const text = (words: string | RegExp) => page.getByText(words, { exact: true });

// The chosen view is kept on the device, so without clearing it a test that picks the list would
// change what the next one sees.
beforeEach(async () => {
  await page.viewport(1280, 800);
  await keyValue.clear();
});

/**
 * A function, because its times count back from the clock at the moment of the call. Freezer was
 * last read 200 minutes ago and has only device alerts, Cooler is too warm while its alerts are
 * off for another 60 minutes, and Bar has no alert.
 */
const night = () => [
  sensorCalled("Freezer", {
    lastReadTime: minutesAgo(200),
    readings: [readingOf("TEMPERATURE", -18, 200)],
    scenarioEvents: [alertOn("BATTERY"), alertOn("DISCONNECT")],
  }),
  sensorCalled("Cooler", {
    readings: [readingOf("TEMPERATURE", 9)],
    scenarioEvents: [alertOn("TEMPERATURE", { startTimestamp: minutesAgo(20) })],
    isInBlackout: true,
    blackoutEndTimestamp: minutesAgo(-60),
  }),
  sensorCalled("Bar"),
];

test("cards say what is too warm and for how long, and nothing of a sensor that has died", async () => {
  draw({ sensorDevices: night() });
  // Kathmandu is 5:45 ahead of UTC, so an end shown in another zone would differ even in its
  // minutes.
  screen.store.dispatch(setSettings({ timezone: "Asia/Kathmandu" }));
  const end = inZone(minutesAgo(-60), "Asia/Kathmandu").format("h:mm A");
  // 9 °C is 48.2 °F, shown as 48°F.
  await expect
    .element(button(/^Cooler/))
    .toHaveAccessibleName(new RegExp(`48°F Temperature above 41°F for 20 minutes Alerts off until ${end}`));
  // The old -18 must not appear: dashes take the place of a reading that is 200 minutes old.
  await expect
    .element(button(/^Freezer/))
    .toHaveAccessibleName(/–– Replace the battery Last Reading: 3h ago/);
  // Cooler fills the first group and Freezer the second. Bar and Office have no issues and
  // therefore no heading.
  expect(
    page
      .getByRole("heading", { level: 2 })
      .all()
      .map((title) => title.element().textContent),
  ).toEqual(["Critical", "System Alerts"]);
  expect(await findFlaws(screen.place)).toEqual([]);
  screen.show(darkTheme);
  await expect.poll(() => findFlaws(screen.place)).toEqual([]);
});

test("the list has the same, and this device keeps to it", async () => {
  draw({ sensorDevices: night() });
  await button("Open menu").click();
  await button("List view").click();
  // Looks the rows up anew on each call, which polling needs, and reduces each to its device's
  // name so that only the order is compared.
  const rows = () =>
    button(/Bar|Cooler|Freezer|Office/)
      .all()
      .map((row) => /Bar|Cooler|Freezer|Office/.exec(row.element().textContent)?.[0]);
  // Cooler isn't moved ahead of Bar here, although its alert is critical.
  await expect.poll(rows).toEqual(["Bar", "Cooler", "Freezer", "Office"]);
  // The row names a severity for the battery, where the card only stood under the system alerts.
  await expect
    .element(button(/^Freezer/))
    .toHaveAccessibleName(/a1b2 Warning Replace the battery Last Reading: 3h ago$/);
  await expect.element(button(/^Cooler/)).toHaveAccessibleName(/a1b2 Critical 48°F .* Alerts off until/);
  await expect.poll(() => findFlaws(screen.place)).toEqual([]);
  // The second screen opens without a visit to the menu. The order proves that it is the list
  // again, since cards would begin with Cooler.
  screen.close();
  draw({ sensorDevices: night() });
  await expect.poll(rows).toEqual(["Bar", "Cooler", "Freezer", "Office"]);
  await button(/^Bar/).click();
  expect(path()).toBe("/sensors/setup/details");
});

test("a poll brings what is new without moving anything, and readings grow old by themselves", async () => {
  // Enough sensors that the last one is scrolled into view first, so a jump of the page would show
  // in its position.
  const sensors = Array.from({ length: 18 }, (_, at) => sensorCalled(`Shelf ${at + 1}`));
  draw({ sensorDevices: sensors });
  await expect.element(button(/^Shelf 1 39°F$/)).toBeVisible();
  const shelf = button(/^Shelf 18/).element();
  shelf.scrollIntoView({ block: "center" });
  const place = shelf.getBoundingClientRect().top;
  // Only the sensor at index 17 changes, from 39°F to 41°F, which is 5 °C. The array made above
  // stays as it was.
  answerWith({
    sensorDevices: sensors.with(17, sensorCalled("Shelf 18", { readings: [readingOf("TEMPERATURE", 5)] })),
  });
  await time.advance(POLLING_INTERVAL_SECONDS * 1000);
  await expect.element(button(/^Shelf 18 41°F$/)).toBeVisible();
  // The very same element must still be there: a card built anew could lose focus, even if it
  // looked alike.
  expect(button(/^Shelf 18/).element()).toBe(shelf);
  expect(shelf.getBoundingClientRect().top).toBe(place);

  // The server still has the same readings, which are two hours old by now.
  time.set(time.now() + 2 * 60 * 60 * 1000);
  // This poll brings nothing new, so only the age of the reading can turn 41°F into dashes.
  await time.advance(POLLING_INTERVAL_SECONDS * 1000);
  await expect.element(button(/^Shelf 18 –– Last Reading: 2h ago$/)).toBeVisible();
});

test("what could not be read never looks like a location without sensors", async () => {
  // One field that fails within a sensor is enough for the error to take the place of the devices.
  draw({ sensorDevices: [{ ...sensorCalled("Freezer"), scenarioEvents: failing("no alerts") }] });
  await expect.element(text("Something went wrong")).toBeVisible();
  // Here only the lights fail, so the sensors are shown together with a note that something is out
  // of date.
  answerWith({ sensorDevices: night(), allVisualAlertDevices: failing("no lights") });
  await button("Retry").click();
  await expect.element(button(/^Cooler/)).toBeVisible();
  await expect.element(text("This could not be brought up to date.")).toBeVisible();
  answerWith({ sensorDevices: night() });
  await button("Retry").click();
  // The note has to go once everything was read.
  await expect.element(text("This could not be brought up to date.")).not.toBeInTheDocument();
});

test("only whoever may sees it, and only with a connection", async () => {
  draw({ sensorDevices: night() }, null);
  await expect.element(text("You must first log in with your PIN to view Sensors.")).toBeVisible();
  await expect.element(button("Log in with PIN")).toBeVisible();
  // Without an argument this signs in a person whose roles don't let them view sensors.
  screen.signIn();
  await expect.element(text("You do not have permission to view Sensors.")).toBeVisible();
  screen.signIn(onlooker as typeof ana);
  await expect.element(button(/^Cooler/)).toBeVisible();
  await expect.element(button("Add")).toBeDisabled();
  // The connection is lost after the cards were drawn, so they have to be taken away again.
  screen.store.dispatch(updateSyncItem("connectivityStatus", NETWORK_STATUS.NONE));
  await expect.element(text("You're offline")).toBeVisible();
  // The query gives null at once for a missing button, where a lookup by element would throw.
  expect(button(/^Cooler/).query()).toBeNull();
});

test("a location without anything begins with its set-up", async () => {
  // The empty list replaces the default gateway, which leaves no device of any kind.
  draw({ sensorHubs: [] }, onlooker);
  await expect.element(button("Get started")).toBeDisabled();
  await expect.element(text("Sensors can only be setup by device admins.")).toBeVisible();
  // The person changes while the screen stays open, and the same button becomes usable.
  screen.signIn(admin as typeof ana);
  await button("Get started").click();
  await expect.poll(path).toBe("/sensors/admins");
});

test("a sensor can be added once a gateway has connected", async () => {
  // Without an authTimestamp the gateway counts as known but not yet connected.
  draw({ sensorHubs: [gatewayCalled("Office", { authTimestamp: null })] });
  await expect.element(text("Waiting for the gateway")).toBeVisible();
  await button("Add").click();
  await expect.element(button(/^Connect Sensor/)).toBeDisabled();
  // Closes the sheet, so that Refresh behind it can be pressed.
  await userEvent.keyboard("{Escape}");
  // The defaults bring back Office as a connected gateway, still without sensors.
  answerWith({});
  await button("Refresh").click();
  await expect.element(text("Add your first sensor")).toBeVisible();
  await button("Add").click();
  // The card behind the sheet has a button of the same name, which can still be pressed while the sheet opens.
  await page
    .getByRole("dialog")
    .getByRole("button", { name: /^Connect Sensor/ })
    .click();
  await expect.poll(path).not.toBe("/sensors");
});
