/*
 * Runs the list settings screens in a browser, with a store and a clock that the tests drive. open
 * draws the routes at a path, and from there a test signs people in and out, presses what is on
 * the screen and looks at the store. Two things are checked apart: settings() gives the present
 * state of the settings, and saved() gives the changes that were sent to be kept, in their order.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { sounds } from "../../../platform/sound";
import { Routes } from "../../../router";
import {
  updateListsEarly,
  updateListsEarlySaga,
  updateListsSettings,
  updateListsSettingsSaga,
} from "../../../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../../../state/settings/selectors";
import { updateServerStatus, UNREACHABLE } from "../../../state/syncInfo";
import { driveClock, MORNING } from "../../../testing/clock";
import { findFlaws } from "../../../testing/findFlaws";
import { ana, asManager, ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import { listsSettingsRoutes } from "../../settingsRoutes";

const time = driveClock();
/**
 * MORNING is in milliseconds and the settings are in seconds. The tests take place at 9:30.
 */
const NOW = MORNING / 1000;
/**
 * Fifteen minutes in seconds, the step from one time on the wheel to the next.
 */
const QUARTER = 900;

const button = (name: string | RegExp) => page.getByRole("button", { name });
const toggle = (name: string) => page.getByRole("switch", { name });
const open = (path: string, answers = {}) => {
  const screen = drawScreen(<Routes routes={listsSettingsRoutes} />, {
    path: `/settings/list${path}`,
    answers,
  });
  // saved() collects two kinds of action, the one for alerts and the one for early lists. A
  // setting changed by its name, such as the switch for processes, doesn't appear in it.
  return {
    ...screen,
    // Replaces the signOut that the spread brings in, and moves the driven clock on after it, so
    // callers have to await it.
    signOut: () => {
      screen.signOut();
      return time.advance(1);
    },
    settings: () => selectDeviceListsSettings(screen.store.getState()),
    /** The settings that the screen has saved. */
    saved: () =>
      screen.store.actions.flatMap((action) =>
        updateListsSettingsSaga.match(action) || updateListsEarlySaga.match(action) ? [action.payload] : [],
      ),
  };
};

test("schedules are for device admins, and for a device that reaches the server", async () => {
  const listTemplates = [
    { id: "opening=", title: "Opening kitchen", localizedTitles: [] },
    { id: "closing=", title: "Closing kitchen", localizedTitles: [] },
  ];
  const { store, signIn, signOut, place } = open("/templates", { listTemplates });
  // Nobody is a device admin yet, so the path for templates has led up to the menu, where the row
  // for schedules is absent.
  await expect.element(button(/^Sounds & Alerts/)).toBeVisible();
  await expect.element(button(/^List Schedules/)).not.toBeInTheDocument();
  signIn(asManager(ana));
  await button(/^List Schedules/).click();
  await button("Search").click();
  await expect.element(page.getByRole("searchbox")).toHaveFocus();
  await userEvent.keyboard("OPEN");
  await expect.element(button("Closing kitchen")).not.toBeInTheDocument();
  // The template has been read before, so it stays listed, but its row can't be pressed without
  // the server.
  store.dispatch(updateServerStatus(UNREACHABLE));
  await expect.element(button("Opening kitchen")).toBeDisabled();
  expect(await findFlaws(place)).toEqual([]);
  await signOut();
  await expect.poll(() => store.history.location.pathname).toBe("/settings/list");
});

test("everybody sees how lists are told of, and admins change it", async () => {
  const { store, settings, saved, signIn, signOut, place } = open("/alerts");
  // Sent straight to the store, so it shows the rows below the switch without appearing in
  // saved().
  store.dispatch(updateListsSettings({ tasksDueAlert: true }));
  await expect.element(page.getByText(/^Only device admins/)).toBeVisible();
  await expect.element(toggle("Alert when lists are due")).toBeDisabled();
  await expect.element(page.getByText("15 minutes")).toBeVisible();
  await expect.element(button(/^Time before due/)).not.toBeInTheDocument();
  signIn(asManager(ana));
  expect(await findFlaws(place)).toEqual([]);
  await button(/^Time before due/).click();
  await page.getByRole("radio", { name: "120 minutes" }).click();
  await button(/^Repeat/).click();
  await page.getByRole("radio", { name: "Continuously" }).click();
  await expect.element(page.getByText("Continuously")).toBeVisible();
  await button(/^Sound /).click();
  await expect.element(page.getByRole("radio", { name: "Pager" })).toBeVisible();
  // The open sound drawer closes with the sign-out and gives back no choice, so saved() holds just
  // the two earlier changes.
  await signOut();
  await expect.element(page.getByRole("radio", { name: "Pager" })).not.toBeInTheDocument();
  expect(saved()).toEqual([{ tasksDueAlertWindow: 120 }, { tasksDueRepeatConfig: 1 }]);
  expect(settings()).toMatchObject({ tasksDueAlertWindow: 120, tasksDueRepeatConfig: 1 });
});

test("one sound is heard at a time, and none after its drawer has closed", async () => {
  const playing = new Set<string>();
  vi.spyOn(sounds, "load").mockImplementation(async (file) => {
    // One sound fails to load, to show that this is reported and doesn't block the next one.
    if (file === "alarm1.mp3") throw new Error("no sound");
    return {
      // The promise stays pending until the signal aborts, so a file remains in playing for as
      // long as nothing stops it.
      play: ({ signal } = {}) =>
        new Promise((resolve) => {
          playing.add(file);
          signal?.addEventListener("abort", () => {
            playing.delete(file);
            resolve(true);
          });
        }),
    };
  });
  const { store, signIn, saved } = open("/alerts");
  store.dispatch(updateListsSettings({ tasksDisplayAlert: true }));
  signIn(asManager(ana));
  await button(/^Sound /).click();
  await button("Play Pager").click();
  await button("Play Glass Ping").click();
  await expect.element(button("Play Pager")).toBeVisible();
  // Starting the second sound has aborted the first, so one file is left and not two.
  await expect.poll(() => [...playing]).toEqual(["glass_ping.mp3"]);
  await button("Stop Glass Ping").click();
  expect([...playing]).toEqual([]);
  // Without exact, the name would also match a button whose longer name contains it.
  await page.getByRole("button", { name: "Play Alarm", exact: true }).click();
  await expect.element(page.getByText("This sound cannot be played.")).toBeVisible();
  await button("Play Pager").click();
  await expect.poll(() => [...playing]).toEqual(["pager.mp3"]);
  // The choice closes the drawer while Pager still plays, and closing has to stop it. Laser Cannon
  // has index 5 in the catalogue, which is the number saved.
  await page.getByRole("radio", { name: "Laser Cannon" }).click();
  await expect.element(page.getByText("Laser Cannon")).toBeVisible();
  await expect.poll(() => [...playing]).toEqual([]);
  expect(saved()).toEqual([{ tasksDisplaySoundIndex: 5 }]);
});

test("a spoken text outlives a touch beside it and the sign-out of its admin, and names who saved it", async () => {
  const { store, signIn, signOut, saved } = open("/alerts");
  store.dispatch(updateListsSettings({ tasksDueAlert: true }));
  signIn(asManager(ana));
  await button(/^Spoken text/).click();
  await expect.element(page.getByRole("textbox")).toHaveFocus();
  // Escape would close the drawer, but the text has been changed, so it stays open.
  await userEvent.keyboard("Lists are due{Escape}");
  await time.advance(300);
  await signOut();
  signIn(ben);
  // The draft is out of sight for another person but isn't lost: its text is saved further down
  // without being typed again.
  await expect.element(page.getByRole("textbox")).not.toBeInTheDocument();
  signIn(ana);
  await button("Save").click();
  // The page behind the drawer has the same notice for people who aren't admins, so last() picks
  // the one that pressing Save has brought up.
  await expect.element(page.getByText(/^Only device admins/).last()).toBeVisible();
  signIn(asManager(ana));
  await button("Save").click();
  await button("Spoken text Lists are due").click();
  await expect.element(page.getByText("Last changed by Ana Ruiz on Mar 11, 2026 at 9:30 AM.")).toBeVisible();
  // Two spaces count as no text: they are saved as typed, with the enabled flag false.
  await page.getByRole("textbox").fill("  ");
  await button("Save").click();
  await expect.element(button("Spoken text None")).toBeVisible();
  expect(saved()).toMatchObject([
    { tasksDueSpokenText: "Lists are due", tasksDueSpokenTextEnabled: true, tasksDueTextChangedDate: NOW },
    { tasksDueSpokenText: "  ", tasksDueSpokenTextEnabled: false, tasksDueTextChangedBy: "Ana Ruiz" },
  ]);
});

test("lists can be shown early until a time that is still to come", async () => {
  const { store, settings, saved, signIn, place } = open("/display");
  const early = toggle("Display task early switch");
  const wheel = page.getByRole("spinbutton");
  const until = (displayBeforeTimestamp: number, shouldShowTasksListsEarly = true) => ({
    displayBeforeTimestamp,
    shouldShowTasksListsEarly,
  });
  // Starts with the switch off and a stored time of 9:15, which has passed.
  store.dispatch(updateListsEarly(until(NOW - QUARTER, false)));
  await expect.element(early).toBeDisabled();
  signIn(asManager(ana));
  // It is 9:30: the wheel still offers that time, but it has passed.
  await early.click();
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "09:45 AM Today");
  expect(await findFlaws(place)).toEqual([]);
  wheel.element().focus();
  await userEvent.keyboard("{ArrowDown}");
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "10:00 AM Today");
  await early.click();
  await early.click();
  await expect.element(wheel).toHaveAttribute("aria-valuetext", "10:00 AM Today");
  await toggle("Display process within list switch").click();
  expect(settings()).toMatchObject({ shouldShowWorkflowsWithinList: true });
  // In order: on with 9:45, the wheel moved to 10:00, off with 10:00 kept, and on again with
  // 10:00.
  expect(saved()).toEqual([
    until(NOW + QUARTER),
    until(NOW + 2 * QUARTER),
    until(NOW + 2 * QUARTER, false),
    until(NOW + 2 * QUARTER),
  ]);
});
