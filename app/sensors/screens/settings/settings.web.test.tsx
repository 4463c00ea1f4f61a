/*
 * Drives the sensor settings in a real browser, from the tap on a button to what a stateful fake
 * server holds afterwards. Each test signs a manager in, opens the settings and often the rule
 * "warm" of the walk-in cooler, then changes something and compares the screen with
 * `server.rules`, `server.channels` or `server.places`. Faults come in through `server.before`,
 * `server.after` and `network.answer`, which tests replace midway to delay, refuse or lose an
 * answer. The server holds Celsius and seconds while the screen shows Fahrenheit and words, so a
 * reading of 5 and a duration of 3600 read as "Above 41°F for 1 hour".
 */
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { LogoutTimer } from "../../../auth/components/LogoutTimer";
import { usePromisePortal } from "../../../components";
import { leavePopups } from "../../../components/portal/leavePopups";
import { NETWORK_STATUS, type NetworkStatus } from "../../../core/constants";
import { createUnsaved } from "../../../router";
import { hydrateDeviceSettings } from "../../../state/settings/deviceSettings";
import { updateSyncItem } from "../../../state/syncInfo";
import { driveClock } from "../../../testing/clock";
import { deferred } from "../../../testing/deferred";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { MANAGERS, openSettingsServer, type Row, rule } from "../../../testing/sensorRules";
import { SensorSettingsContainer } from "./SensorSettingsContainer";

// The screen shows what the server has, so this server keeps what it is told.

const time = driveClock();
/**
 * Shared by all tests, so a test that replaces `answer` relies on `beforeEach` to connect the next
 * one to a working server again.
 */
const network = fakeNetwork();
let server: ReturnType<typeof openSettingsServer>;

/**
 * Only seeing sensors and editing alerts are allowed, which shows that the settings need none of
 * the other rights.
 */
const MAY_EDIT_ALERTS = {
  view: true,
  addOrReplaceDevices: false,
  renameDevices: false,
  turnOffAlerts: false,
  editAlerts: true,
  editMaps: false,
};
const manager = { ...ana, roles: [{ id: "R", sensorsPermissions: MAY_EDIT_ALERTS }] };

const button = (name: string | RegExp) => page.getByRole("button", { name });
const radio = (name: string | RegExp) => page.getByRole("radio", { name });
/**
 * The same words can stand in the list and in the open panel, and a locator with several matches
 * would fail without `first()`. The expectation retries, so it also waits for saves and redraws.
 */
const shows = (text: string | RegExp) => expect.element(page.getByText(text).first()).toBeVisible();
/**
 * The accessible name of a setting holds its present value. Finding the button therefore proves
 * the value as well.
 */
const setting = (name: string, value: string) => button(`${name}: ${value}`);

/**
 * Stands in for the app around the settings: they open through the portal as they do from a
 * screen, and the timer is there for the test in which a person is signed out.
 */
const Menu = () => {
  const { showPortal } = usePromisePortal();
  return (
    <>
      <LogoutTimer />
      <button onClick={() => showPortal(SensorSettingsContainer)}>Settings</button>
    </>
  );
};

const open = async () => {
  const screen = drawScreen(<Menu />);
  screen.signIn(manager);
  await button("Settings").click();
  await button("Walk-in cooler").click();
  return screen;
};
/**
 * Waits for the duration to show, so that a test doesn't alter the server or the network while the
 * rule is still opening.
 */
const openRule = async () => {
  const screen = await open();
  await button(/Above 41°F for 1 hour/).click();
  await expect.element(setting("Duration", "1 hour")).toBeVisible();
  return screen;
};
/**
 * `value` has to be what the setting shows at that moment, or its button isn't found. Calls in a
 * row thus check that the earlier choice has reached the screen.
 */
const choose = async (name: string, value: string, next: string | RegExp) => {
  await setting(name, value).click();
  await radio(next).click();
};

// A new server undoes the rules, faults and list of requests of the test before. The viewport is
// set back too, since the tests for phones make it narrow.
beforeEach(async () => {
  server = openSettingsServer();
  network.answer = graphQLServer(server.answers);
  await page.viewport(1280, 800);
});

test("a change shows at once, and is saved upon what somebody else has changed meanwhile", async () => {
  await openRule();
  expect(await findFlaws(document.body)).toEqual([]);
  // Holds back each change that reaches the server until `line` resolves. Reading still works
  // meanwhile, which is how the new limit gets on screen before anything is saved.
  const line = deferred<void>();
  server.before = () => line.promise;
  // Somebody else lowers the limit behind the back of the open screen: 3°C is 37.4°F, shown as
  // 37°F.
  server.rules.set("warm", { ...rule, reading: 3 });
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Above 37°F for 30 minutes");
  // The screen already says 30 minutes while the server still has 3600 seconds, so what shows is
  // the preview and not an answer.
  expect(server.rules.get("warm")).toMatchObject({ reading: 3, duration: 3600 });
  line.resolve();
  // Had the write been built from the rule as it was when tapped, the reading would have gone back
  // from 3 to 5.
  await expect.poll(() => server.rules.get("warm")).toMatchObject({ reading: 3, duration: 1800 });
  await shows("Above 37°F for 30 minutes");
});

test("a refused change is gone, and those before and after it are saved", async () => {
  await openRule();
  // A write carries the whole rule, so this condition picks out the second change alone: the first
  // sends 1800 with "ALERT", the second 1800 with "WARNING", and the third 1800 with "ALERT"
  // again.
  server.before = (_, { alertType, duration }) => {
    if (alertType === "WARNING" && duration === 1800) throw new Error("Not now");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await choose("Priority", "Critical", /^Warning/);
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  // Discarding removes the priority from the preview, and the duration stays because it was saved
  // on its own before.
  await expect.element(setting("Priority", "Critical")).toBeVisible();
  await expect.element(setting("Duration", "30 minutes")).toBeVisible();
  await choose("Range", "Above", /^Below/);
  await shows("Below 41°F for 30 minutes");
  await expect
    .poll(() => server.rules.get("warm"))
    .toMatchObject({ alertType: "ALERT", duration: 1800, behavior: "BELOW" });
});

test("a rule that gets other limits with its range says so", async () => {
  await openRule();
  // One limit serves both "Above" and "Below", so 41°F stays and no message is due. "Outside"
  // needs two, and the rule gets 0 and 5°C, which is 32–41°F.
  await choose("Range", "Above", /^Below/);
  await shows("Below 41°F for 1 hour");
  await choose("Range", "Below", /^Outside/);
  await shows(/^This alert has new limits/);
  await shows("Outside 32–41°F for 1 hour");
});

test("what the server has done counts as saved, though its answer was lost", async () => {
  await openRule();
  // Runs once the server has made the change, and first replaces itself, so that only one answer
  // gets lost.
  server.after = () => {
    server.after = () => {};
    throw new Error("Lost");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Above 41°F for 30 minutes");
  // A single request proves that the change was recognised by reading the sensor again, and not by
  // sending it twice.
  await expect.poll(() => server.asked).toEqual(["updateScenario"]);
  await expect.element(page.getByText("Unable to save changes")).not.toBeInTheDocument();
});

// Giving one kind of notification other roles than the rest splits a shared channel, which takes
// several requests. Each run breaks a different one, to look at every state in which the work can
// stop.
test.each([1, 2, 3])(
  "nobody drops out of a rule while its channels come apart, though request %i fails",
  async (failing) => {
    const kinds = ["enablePushNotification", "enableEmailNotification", "enableSMSNotification"];
    // Lists the roles that a kind of notification reaches, over all channels of the rule.
    // Duplicates are kept on purpose: a role in two channels would be told twice, and the exact
    // comparison at the end would fail.
    const told = (kind: string) =>
      server
        .channelsOf("warm")
        .filter((channel) => channel[kind])
        .flatMap(({ roles }) => (roles as readonly Row[]).map(({ id }) => id));
    await openRule();
    // The count of requests goes on growing, so the number matches once and "Try again" gets
    // through.
    server.before = () => {
      if (server.asked.length === failing) throw new Error("Too busy");
    };
    await button("Email Notifications: Managers").click();
    await page.getByRole("checkbox", { name: "Cooks" }).click();
    await button("Save").click();
    await shows("Unable to save changes");
    // Looks at the server in its half-finished state: whichever request failed, managers still get
    // all three kinds.
    for (const kind of kinds) expect(told(kind)).toContain("managers");
    await button("Try again").click();
    await expect.element(button("Email Notifications: Cooks, Managers")).toBeVisible();
    // Only e-mail has gained the cooks. Push and text messages keep their one role, and each kind
    // ends up in a channel of its own.
    await expect.poll(() => kinds.map(told)).toEqual([["managers"], ["managers", "cooks"], ["managers"]]);
    expect(server.channels.size).toBe(3);
  },
);

test("a new rule comes under its sensor, whatever somebody looks at by then, and tells the administrators", async () => {
  await open();
  const line = deferred<void>();
  // Keeps the new rule waiting long enough to choose another sensor before the server has made it.
  server.before = () => line.promise;
  await button("Add alert").click();
  await button("Freezer").click();
  await shows("No alerts");
  line.resolve();
  await expect.poll(() => server.asked.at(-1)).toBe("addSensorDeviceToScenario");
  await expect.poll(() => server.places.size).toBe(2);
  // The rule is complete by now, yet the freezer stays on screen without alerts: a finished rule
  // opens only if its sensor is still the chosen one.
  await shows("No alerts");
  await button("Walk-in cooler").click();
  // `nth` counts from zero, so this is the second rule with that text. The new one starts with the
  // same limits as the one that was there.
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).toBeVisible();
  // Push notifications go to the administrators from the start, while the other two channels exist
  // without any roles.
  expect(server.channelsOf("rule 1")).toMatchObject([
    { enablePushNotification: true, roles: [MANAGERS] },
    { enableEmailNotification: true, roles: [] },
    { enableSMSNotification: true, roles: [] },
  ]);
});

test("a rule that could not be made or deleted says so; another try makes it once", async () => {
  await open();
  // Fails after the first step of making a rule, when the server has already dealt with it and
  // only the answer is missing.
  server.after = (name) => {
    if (name === "createScenario") throw new Error("Lost");
  };
  await button("Add alert").click();
  await shows("Unable to save changes");
  server.after = () => {};
  await button("Try again").click();
  await expect.element(button("Delete alert")).toBeVisible();
  // The two are the rule from the start and one new one, so the second try left no duplicate.
  expect(server.rules.size).toBe(2);

  // Now every change is refused. A deletion waits for the server before it shows, so both rules
  // must still be listed after "Discard Changes".
  server.before = () => {
    throw new Error("Not now");
  };
  await button("Delete alert").click();
  await button("Yes, delete").click();
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).toBeVisible();
  server.before = () => {};
  await button("Delete alert").click();
  await button("Yes, delete").click();
  await expect.element(button(/Above 41°F for 1 hour/).nth(1)).not.toBeInTheDocument();
  // The rule that remains is the first one, still at its own sensor, and nothing is left over from
  // the deleted one.
  expect([...server.places]).toEqual([["warm", ["cooler"]]]);
});

test("a rule of several sensors says so before it is changed or deleted", async () => {
  // Set before the screen opens, so that the first query already tells of the second sensor.
  server.places.set("warm", ["cooler", "freezer"]);
  await openRule();
  await shows(/^This alert also watches Freezer/);
  await button("Delete alert").click();
  await shows(/no longer monitor the Walk-in cooler and Freezer/);
  await button("No, cancel").click();
  expect(server.asked).toEqual([]);
});

test("a threshold is typed in the scale of the company, and never crosses the other one", async () => {
  // The server has 0 and 5°C, which the screen turns into 32 and 41°F.
  server.rules.set("warm", { ...rule, behavior: "OUTSIDE", reading: 0, secondReading: 5 });
  await open();
  await button(/Outside 32–41°F/).click();
  const upper = page.getByRole("textbox", { name: "Upper temperature (°F)" });
  // Equal to the lower limit of 32°F, which is refused as well: the upper one has to be greater.
  await upper.fill("32");
  await shows("The lower bound has to be below the upper one.");
  // Choosing another sensor would drop the text that can't be saved, so a question comes first,
  // and "Keep editing" stays with the field.
  await button("Freezer").click();
  await button("Keep editing").click();
  await upper.fill("50");
  await userEvent.keyboard("{Enter}");
  await shows("Outside 32–50°F for 1 hour");
  // 50°F is (50 − 32) × 5 / 9 = 10°C, and the lower limit is untouched.
  await expect.poll(() => server.rules.get("warm")).toMatchObject({ reading: 0, secondReading: 10 });

  // Takes back what was typed, and leaves the settings open.
  await upper.fill("5");
  await userEvent.keyboard("{Escape}");
  await expect.element(upper).toHaveValue("50");
  // This time nobody presses Enter. Closing confirms a valid limit by itself, and 59°F arrives as
  // 15°C.
  await upper.fill("59");
  await button("Close").click();
  await expect.poll(() => server.rules.get("warm")).toMatchObject({ reading: 0, secondReading: 15 });
  await expect.element(upper).not.toBeInTheDocument();
  // One request for 50 and one for 59. Neither the 32 that was too low nor the 5 that was taken
  // back was sent.
  expect(server.asked).toHaveLength(2);
});

test("a limit has the unit in which it was typed, though the company changes its unit before it is confirmed", async () => {
  const screen = await openRule();
  const limit = page.getByRole("textbox", { name: "Temperature (°F)" });
  await limit.fill("50");
  // The saved limit changes to 5°C at once, but the open field keeps its text and the unit it was
  // typed in.
  screen.store.dispatch(hydrateDeviceSettings({ temperatureUnit: "C" }));
  await shows("Above 5°C for 1 hour");
  await expect.element(limit).toHaveValue("50");
  await userEvent.keyboard("{Enter}");
  // 50 was meant as Fahrenheit and becomes 10°C. Read in the new unit, it would have become a
  // limit of 50°C.
  await shows("Above 10°C for 1 hour");
  await expect.poll(() => server.rules.get("warm")).toMatchObject({ reading: 10 });
  await expect.element(page.getByRole("textbox", { name: "Temperature (°C)" })).toHaveValue("10");
});

test("a limit that is no whole number is kept as it was typed, though the sensors can't be read again", async () => {
  await openRule();
  const limit = page.getByRole("textbox", { name: "Temperature (°F)" });
  await limit.fill("4,5");
  await shows("Whole numbers only");
  // From here on reading fails too. A save reads the sensor before it writes, so the change of
  // duration fails there, and the settings are asked for anew without success.
  network.answer = async () => new Response(null, { status: 500 });
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  // Neither the failed save nor the failed reading may draw the field afresh, or the text would be
  // gone.
  await expect.element(limit).toHaveValue("4,5");
  expect(server.asked).toEqual([]);
});

test("a limit that nobody has confirmed yet is neither saved nor lost when the line drops", async () => {
  const { store } = await open();
  const connect = (status: NetworkStatus) => store.dispatch(updateSyncItem("connectivityStatus", status));
  // Starts from a known connection, so that the later status is a real loss of it.
  connect(NETWORK_STATUS.WIFI);
  await button(/Above 41°F for 1 hour/).click();
  const limit = page.getByRole("textbox", { name: "Temperature (°F)" });
  await limit.fill("45");
  // Keeps the element itself, because the locator may not find the field while the notice about
  // the connection covers the screen.
  const field = limit.element();
  connect(NETWORK_STATUS.NONE);
  await shows("Viewing Sensors requires an internet connection.");
  // The field has lost the cursor without anybody leaving it. That must not count as confirming
  // 45, which the empty list of requests shows at the end.
  await expect.poll(() => document.activeElement).not.toBe(field);
  connect(NETWORK_STATUS.WIFI);
  await expect.element(limit).toHaveValue("45");
  await userEvent.keyboard("{Escape}");
  await button("Discard").click();
  await expect.element(limit).not.toBeInTheDocument();
  expect(server.asked).toEqual([]);
});

test("a limit that is half typed when the window is left or its person signed out becomes no rule", async () => {
  const screen = await openRule();
  const limit = page.getByRole("textbox", { name: "Temperature (°F)" });
  await limit.click();
  // Its text is selected a moment after it has the cursor, and the first key replaces it.
  await expect.poll(() => getSelection()?.toString()).toBe("41");
  // The "4" replaces the selected "41". Were it confirmed when the window is left, a limit of 4°F
  // would be saved.
  await userEvent.keyboard("4");
  // A field stays the active one of a window that is left.
  for (const type of ["focusout", "focusin"])
    limit.element().dispatchEvent(new FocusEvent(type, { bubbles: true }));
  // Makes "40" only if the return to the window has not selected the text again. Otherwise this
  // key would replace the "4".
  await userEvent.keyboard("0");
  // One second more than half an hour, by which time the person is signed out and the settings are
  // hidden.
  await time.advance(1_801_000);
  await expect.element(limit).not.toBeInTheDocument();
  screen.signIn(manager);
  // The same person finds the text again, still unconfirmed, so closing asks whether to discard
  // it.
  await expect.element(limit).toHaveValue("40");
  await button("Close").click();
  await button("Discard").click();
  await expect.element(limit).not.toBeInTheDocument();
  expect(server.asked).toEqual([]);
});

test("without a connection nothing shows that may have changed, and it comes back by itself", async () => {
  await openRule();
  // Browsers reject `fetch` with a `TypeError` when there is no connection, unlike the answer with
  // status 500 used above.
  network.answer = async () => {
    throw new TypeError("Failed to fetch");
  };
  await choose("Duration", "1 hour", "30 minutes");
  await shows("Unable to save changes");
  await button("Discard Changes").click();
  // The sensor could not be read after the failure, so its old state is taken off the screen
  // instead of being shown as current.
  await shows("Viewing Sensors requires an internet connection.");
  network.answer = graphQLServer(server.answers);
  await button("Retry").click();
  // The server was never reached, so the duration is the old one, and the discarded change doesn't
  // return.
  await expect.element(setting("Duration", "1 hour")).toBeVisible();
});

test("what ends alerts is asked before; who thinks again can choose something else", async () => {
  await open();
  await page.getByRole("tab", { name: "Details" }).click();
  await shows(/^a1$/);
  await setting("Food Simulation", "OFF").click();
  await radio("Frozen core temperature").click();
  await shows(/silence new sensor alerts for 6 hours/);
  await button("Cancel").click();
  // The simulation is sent after the question is confirmed, so "Cancel" leaves nothing to undo.
  // The list stays open with "OFF" chosen, and another choice needs no second opening.
  expect(server.asked).toEqual([]);
  await expect.element(radio("OFF")).toBeChecked();
  await radio("Refrigerated core temperature").click();
  await button("Confirm").click();
  await expect.element(setting("Food Simulation", "Refrigerated core temperature")).toBeVisible();
  // One choice in the list sets two fields on the server.
  await expect.poll(() => server.simulation).toEqual({ simulation: "FRIDGE", simulationSensitivity: "CORE" });
  await page.getByRole("tab", { name: "Alerts", exact: true }).click();
  // With a simulation there are two temperatures to watch, so the text of the rule now names the
  // air.
  await shows("Air temperature above 41°F for 1 hour");
});

test("a rule on food counts as one on the air at a sensor that simulates none", async () => {
  // The rule watches simulated food, but the sensor simulates none. It is shown as "Temperature",
  // and choosing that again sends nothing.
  server.rules.set("warm", { ...rule, readingType: "TEMPERATURE_SIMULATED" });
  await openRule();
  await choose("Alert Type", "Temperature", /^Temperature/);
  await expect.element(radio(/^Temperature/)).toBeChecked();
  expect(server.asked).toEqual([]);
});

test("on a phone, lists that a search hides stay chosen, and a role shows its people", async () => {
  // Comes before anything is drawn, so the settings start in the layout for small screens.
  await page.viewport(390, 844);
  await openRule();
  await setting("Corrective Actions", "None").click();
  await page.getByRole("checkbox", { name: "Check the door" }).click();
  // Capitals find "Move the food", so the search ignores case. It also hides the list chosen
  // before, which must still be among the two that are saved.
  await page.getByRole("searchbox").fill("MOVE");
  await expect.element(page.getByRole("checkbox", { name: "Check the door" })).not.toBeInTheDocument();
  await page.getByRole("checkbox", { name: "Move the food" }).click();
  await button("Save").click();
  await expect.element(setting("Corrective Actions", "2 lists")).toBeVisible();
  await expect.poll(() => server.rules.get("warm")?.listTemplates).toHaveLength(2);

  await setting("Text Messages", "Managers").click();
  expect(await findFlaws(document.body)).toEqual([]);
  // Opens the role instead of ticking it. Its people are shown with what text messages need, here
  // a missing phone number.
  await button("Cooks").click();
  await shows("Ana Ruiz");
  await shows("No phone number");
  expect(await findFlaws(document.body)).toEqual([]);
});

test("on a phone, a notification leads out of a rule and of all settings", async () => {
  await page.viewport(390, 844);
  await openRule();
  // Does what opening a notification does to open popups. The new `createUnsaved()` holds no
  // unsaved work, so nothing asks first, and both the rule and the settings under it have to
  // close.
  leavePopups(createUnsaved(), () => {});
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
