/*
 * Tests the reducer for alert settings by replaying actions from INITIAL_STATE and checking the
 * result, without a store. The cases cover reading a server's rule into the form, filling in
 * default roles, and turning the short form into notifications.
 */
import type { Action } from "redux";
import { expect, test } from "vitest";
import {
  alertSettingsReducer,
  DEFAULT_NOTIFICATION,
  formatScenario,
  INITIAL_STATE,
  initializeSimplifiedNotifications,
  newScenario,
  saveSimplifiedNotifications,
  selectScenario,
  setDefaultRoles,
  updateScenarioNotification,
  updateSimplifiedNotifications,
} from "./alertSettings";

const after = (...actions: readonly Action[]) => actions.reduce(alertSettingsReducer, INITIAL_STATE);

/**
 * Roles are objects here, as the server sends them, while the state keeps only their ids.
 */
const record = (id: string, email: boolean, sms: boolean, isActive = true) => ({
  ...DEFAULT_NOTIFICATION,
  id,
  isActive,
  enableEmailNotification: email,
  enableSMSNotification: sms,
  reminderInterval: 7200,
  roles: [{ id: "cooks" }],
});

test("a rule of the server takes the places of what is usual, and counts in its own units", () => {
  const notifications = [
    record("both", true, true),
    record("old", true, false, false),
    record("mail", true, false),
    record("more mail", true, false),
  ];
  const state = after(
    selectScenario("warm"),
    formatScenario({ duration: 5400, durationInterval: "HOURS", immutable: [], notifications }, [
      { id: "cooks" },
      { id: "managers", isSensorAdmin: true },
    ]),
  );
  // 5400 seconds are 1.5 hours, and by the same unit the reminder of 7200 becomes 2.
  expect(state).toMatchObject({ mode: "edit", duration: 1.5, isSystemScenario: false });
  // The first place is for mail alone and takes "mail". No active record is for SMS alone, so the
  // second is a fresh one with a null id and the admin role. "both" and "more mail" follow, while
  // the inactive "old" is left out.
  expect(state.notifications).toMatchObject([
    { id: "mail", reminderInterval: 2, roles: ["cooks"] },
    { id: null, enableSMSNotification: true, roles: ["managers"] },
    { id: "both" },
    { id: "more mail" },
  ]);
});

test("only those who look after the sensors are told where nobody is named", () => {
  const mail = updateScenarioNotification(null, true, false, { roles: ["cooks"] });
  // toBe asks for the very same object: without an admin role among those given, the state isn't
  // even copied.
  expect(after(setDefaultRoles([{ id: "cooks" }]))).toBe(INITIAL_STATE);
  // The roles already chosen stay, and only the notification without any gets the default.
  expect(after(mail, setDefaultRoles([{ id: "managers", isSensorAdmin: true }])).notifications).toMatchObject(
    [{ roles: ["cooks"] }, { roles: ["managers"] }],
  );
});

test("the short form becomes one notification for each way", () => {
  const state = after(
    initializeSimplifiedNotifications(),
    updateSimplifiedNotifications("rolesToText", ["cooks"]),
    saveSimplifiedNotifications(),
  );
  // The role chosen for texting lands in the second notification alone; the first keeps an empty
  // list.
  expect(state.notifications.map(({ roles }) => roles)).toEqual([[], ["cooks"]]);
  expect(state.simplifiedNotifications).toBeNull();
  // A new scenario drops the notifications made above and keeps nothing but the unit it is given.
  expect(alertSettingsReducer(state, newScenario("C"))).toEqual({ ...INITIAL_STATE, unit: "C" });
});
