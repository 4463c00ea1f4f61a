/*
 * Drives the schedule tab, the form and the card in a browser against a fake GraphQL server. Each
 * test starts with fresh answers and an empty list of sent inputs, draws a screen for a signed-in
 * user, and may swap an answer midway to play a failure or a change made by somebody else. The
 * clock is driven too, as the form and the card depend on the current time.
 */
import type { ReactNode } from "react";
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Button, usePromisePortal } from "../../../components";
import { connectionOf, failing, type Fields } from "../../../testing/answers";
import { driveClock } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { fakeNetwork, graphQLServer } from "../../../testing/network";
import { ana } from "../../../testing/people";
import { drawScreen, type TestScreen } from "../../../testing/screen";
import { atHour } from "../../../testing/shifts";
import { ActiveOffAlerts } from "./ActiveOffAlerts";
import { AlertScheduleTab } from "./AlertScheduleTab";
import { TurnOffAlertsContainer } from "./TurnOffAlertsContainer";

const clock = driveClock();
const network = fakeNetwork();
let answers: Record<string, unknown>;
/**
 * The inputs of the mutations in the order they arrive. An answer set to null or made with failing
 * records nothing here.
 */
let sent: Fields[];
let screen: TestScreen;

const cleaning = {
  id: "cleaning",
  startTimestamp: atHour(9),
  endTimestamp: atHour(11),
  readingTypes: ["TEMPERATURE", "DISCONNECT"],
  reason: "Cleaning",
};
/**
 * Ends earlier on the clock than it starts, so it runs past midnight: four hours, from 10 PM to 2
 * AM.
 */
const nightly = { id: "nightly", startTime: "22:00:00", endTime: "02:00:00", daysOfTheWeek: ["MONDAY"] };

/**
 * Builds a resolver that notes the mutation's input before it returns the payload, so a test can
 * check what was sent.
 */
const answering =
  (payload: object) =>
  ({ input }: { readonly input: Fields }) => {
    sent.push(input);
    return payload;
  };

beforeEach(async () => {
  sent = [];
  answers = {
    allSensorAlertDisables: connectionOf(cleaning),
    sensorDevice: { id: "cooler", blackouts: [nightly] },
    sensorDevices: [
      { id: "cooler", name: "Walk-in cooler", isActive: true },
      { id: "freezer", name: "Freezer", isActive: true },
      { id: "new", name: null },
    ],
    createSensorAlertDisable: answering({ sensorAlertDisables: [] }),
    createSensorZoneBlackout: answering({ sensorZoneBlackout: { id: "b" } }),
    deleteSensorAlertDisable: answering({ sensorAlertDisable: { id: "cleaning" } }),
    deactivateSensorZoneBlackout: answering({ sensorZoneBlackout: { id: "nightly" } }),
  };
  // Reads the answers at each request, so an answer changed in the middle of a test counts from
  // the next request on.
  network.answer = (request) => graphQLServer(answers)(request);
  await page.viewport(390, 844);
});

const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * A row's name joins its title and description, so a part of it is enough. The text becomes a
 * regular expression, so characters such as brackets would need escaping.
 */
const row = (name: string) => page.getByRole("button", { name: new RegExp(name) });
/**
 * Looked up inside the dialog because the tab's own add button has the same name.
 */
const submit = () => page.getByRole("dialog").getByRole("button", { name: "Turn off alerts", exact: true });

const draw = (element: ReactNode, turnOffAlerts = true) => {
  screen = drawScreen(element);
  const sensorsPermissions = {
    view: true,
    addOrReplaceDevices: false,
    renameDevices: false,
    turnOffAlerts,
    editAlerts: false,
    editMaps: false,
  };
  screen.signIn({ ...ana, roles: [{ id: "cook", sensorsPermissions }] });
};
/**
 * Opens the form with no sensor chosen in advance, unlike the tab, which passes its own.
 */
const Opener = () => {
  const { showPortal } = usePromisePortal();
  return <Button onPress={() => showPortal(TurnOffAlertsContainer)}>Open</Button>;
};

test("a schedule is shown as it is, and stays until the server has deleted it", async () => {
  draw(<AlertScheduleTab sensorDeviceId="cooler" />);
  await expect.element(row("Every Mon, 10:00 PM – 2:00 AM")).toBeVisible();
  expect(await findFlaws(screen.place)).toEqual([]);
  await row("Mar 11 at 9:00 AM - Mar 11 at 11:00 AM").click();
  await expect.element(page.getByRole("dialog").getByText("Cleaning")).toBeVisible();

  // This failure brings no message of its own, so the general text is expected, and the drawer has
  // to stay open.
  answers.deleteSensorAlertDisable = null;
  await button("Delete").click();
  await expect.element(page.getByText("The schedule could not be deleted.")).toBeVisible();
  await expect.element(button("Delete")).toBeVisible();

  answers.deleteSensorAlertDisable = answering({ sensorAlertDisable: { id: "cleaning" } });
  answers.allSensorAlertDisables = connectionOf();
  await button("Try again").click();
  await expect.element(row("Mar 11 at 9:00 AM")).not.toBeInTheDocument();
  await row("Every Mon").click();
  await button("Delete").click();
  // Delete was sent twice for the first schedule but is listed once, because the null answer
  // recorded nothing.
  await expect.poll(() => sent.map(({ id }) => id)).toEqual(["cleaning", "nightly"]);
});

test("a schedule that somebody else has deleted leaves the list", async () => {
  draw(<AlertScheduleTab sensorDeviceId="cooler" />);
  await row("Every Mon").click();
  // The server's own message has to be shown, and the refresh after the failure has to empty the
  // list behind the drawer.
  answers.deactivateSensorZoneBlackout = failing("There is no such schedule any more");
  answers.sensorDevice = { id: "cooler", blackouts: [] };
  answers.allSensorAlertDisables = connectionOf();
  await button("Delete").click();
  await expect.element(page.getByText("There is no such schedule any more")).toBeVisible();
  await expect.element(page.getByText("No schedules")).toBeInTheDocument();
});

test("no schedules and unknown schedules don't look alike", async () => {
  // Only the repeating schedules fail here; the one-time schedule is still answered. Half a list
  // mustn't pass for the whole one.
  answers.sensorDevice = failing("No");
  draw(<AlertScheduleTab sensorDeviceId="cooler" />);
  await expect.element(page.getByText("The schedules could not be read")).toBeVisible();
  answers.sensorDevice = { id: "cooler", blackouts: [] };
  answers.allSensorAlertDisables = connectionOf();
  await button("Retry").click();
  await expect.element(page.getByText("No schedules")).toBeVisible();
  await button("Turn off alerts").click();
  await expect.element(row("Sensors Walk-in cooler")).toBeVisible();
});

test("whoever may not turn alerts off gets no form", async () => {
  draw(<AlertScheduleTab sensorDeviceId="cooler" />, false);
  await button("Turn off alerts").click();
  await expect.element(page.getByText("Your role doesn't allow you to turn alerts off or on.")).toBeVisible();
});

test("alerts of several sensors are turned off at once", async () => {
  answers.createSensorAlertDisable = failing("The end has to come after the start");
  draw(<Opener />);
  await button("Open").click();
  await expect.element(submit()).toBeDisabled();
  await row("Select the sensors").click();
  await expect.element(button("Apply")).toBeDisabled();
  await page.getByRole("checkbox", { name: "Freezer" }).click();
  await page.getByRole("checkbox", { name: "Walk-in cooler" }).click();
  await button("Apply").click();
  await expect.element(row("Freezer, Walk-in cooler")).toBeVisible();

  await row("Ends").click();
  await button("Increase end hours by 1").click();
  // The end went from 10:30 to 11:30. A day less puts it before the start at 9:30, and the day
  // added below brings it back.
  await button("Decrease end days by 1").click();
  await expect.element(page.getByText("It ends before it starts.")).toBeVisible();
  await expect.element(submit()).toBeDisabled();
  await button("Increase end days by 1").click();
  expect(await findFlaws(document.body)).toEqual([]);

  await submit().click();
  await expect.element(page.getByText("The end has to come after the start")).toBeVisible();
  answers.createSensorAlertDisable = answering({ sensorAlertDisables: [{ id: "d" }] });
  await button("Try again").click();
  await expect.element(page.getByText("The schedule was saved.")).toBeVisible();
  // The sensors come in the order of the presses, not of the list. The reading types are the ones
  // the draft starts with, since the test doesn't touch them.
  expect(sent).toMatchObject([
    {
      sensorDeviceIds: ["freezer", "cooler"],
      startTimestamp: atHour(9.5),
      endTimestamp: atHour(11.5),
      readingTypes: ["TEMPERATURE", "HUMIDITY"],
    },
  ]);
});

test("alerts are turned off for the other sensors when one was deleted meanwhile", async () => {
  draw(<Opener />);
  await button("Open").click();
  await row("Select the sensors").click();
  await page.getByRole("checkbox", { name: "Freezer" }).click();
  await page.getByRole("checkbox", { name: "Walk-in cooler" }).click();
  await button("Apply").click();
  // One missing sensor makes the server refuse the request, and its new list no longer has the
  // freezer. The form must drop it by itself and keep the cooler, so that the next press succeeds.
  answers.createSensorAlertDisable = failing("The sensor is not active");
  answers.sensorDevices = [{ id: "cooler", name: "Walk-in cooler", isActive: true }];
  await submit().click();
  await expect.element(page.getByText("This sensor is no longer here.")).toBeVisible();
  await expect.element(button("Sensors Walk-in cooler")).toBeVisible();
  answers.createSensorAlertDisable = answering({ sensorAlertDisables: [] });
  await button("Dismiss").click();
  await submit().click();
  await expect.poll(() => sent).toMatchObject([{ sensorDeviceIds: ["cooler"] }]);
});

test("a time that has passed while the form was open is not saved", async () => {
  draw(<AlertScheduleTab sensorDeviceId="cooler" />);
  await button("Turn off alerts").click();
  await expect.element(submit()).toBeEnabled();
  // The clock takes milliseconds, while atHour gives seconds. 10:30 is exactly the end the draft
  // starts with, and an end equal to the current time counts as passed.
  clock.set(atHour(10.5) * 1000);
  await submit().click();
  await expect.element(page.getByText("This time has passed.")).toBeVisible();
  await row("Ends").click();
  await button("Increase end hours by 1").click();
  await submit().click();
  // A single entry also proves that the refused press sent nothing.
  await expect.poll(() => sent).toMatchObject([{ endTimestamp: atHour(11.5) }]);
});

test("alerts that are off until a time that is over today come back tomorrow", async () => {
  draw(<AlertScheduleTab sensorDeviceId="cooler" />);
  await button("Turn off alerts").click();
  await row("Ends").click();
  await page.getByRole("textbox", { name: "Hour" }).click();
  // 6:00 AM is over when the draft starts at 9:30, so the end lands on the next morning: 24 + 6 =
  // 30 hours into the day.
  await userEvent.keyboard("600am");
  await submit().click();
  await expect.poll(() => sent).toMatchObject([{ endTimestamp: atHour(30) }]);
});

test("what repeats is for one sensor, on the days that were chosen", async () => {
  draw(<Opener />);
  await button("Open").click();
  await row("Select the sensors").click();
  await page.getByRole("checkbox", { name: "Freezer" }).click();
  await page.getByRole("checkbox", { name: "Walk-in cooler" }).click();
  await button("Apply").click();

  await row("Does not repeat").click();
  await page.getByRole("radio", { name: "Specific days" }).click();
  await expect.element(button("Apply")).toBeDisabled();
  await button("Select All").click();
  // The second press clears what the first one chose, so that only the two days below are left.
  await button("Select All").click();
  await button("Friday").click();
  await button("Monday").click();
  await button("Apply").click();
  await expect.element(row("Every Fri, Mon")).toBeVisible();
  // Two sensors are still chosen, and a repeating schedule takes one.
  await expect.element(submit()).toBeDisabled();

  await row("Freezer, Walk-in cooler").click();
  await page.getByRole("radio", { name: "Walk-in cooler" }).click();
  await submit().click();
  await expect.element(page.getByText("The schedule was saved.")).toBeVisible();
  expect(sent).toMatchObject([
    {
      sensorDeviceId: "cooler",
      startTime: "09:30:00",
      endTime: "10:30:00",
      daysOfTheWeek: ["FRIDAY", "MONDAY"],
    },
  ]);
});

test("a sensor says that its alerts are off, until they are on again", async () => {
  draw(<ActiveOffAlerts sensorDeviceId="cooler" />);
  await expect.element(page.getByText("9:00 AM to 11:00 AM")).toBeVisible();
  await expect.element(page.getByText("Temperature, Disconnect")).toBeVisible();
  // The nightly schedule isn't running between 9 and 11 in the morning, so it mustn't show up
  // here.
  await expect.element(page.getByText("Repeating")).not.toBeInTheDocument();
  expect(await findFlaws(screen.place)).toEqual([]);
  // Thirty seconds before the end, then a minute on: at 11:00:30 the card has to be gone without a
  // press or a changed answer.
  clock.set((cleaning.endTimestamp - 30) * 1000);
  await clock.advance(60_000);
  await expect.element(page.getByText("9:00 AM to 11:00 AM")).not.toBeInTheDocument();
});
