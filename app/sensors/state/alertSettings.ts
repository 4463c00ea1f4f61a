/*
 * Holds the draft of one alert rule and answers actions with changed copies of it. A draft starts
 * from the built-in defaults, or an existing rule is selected and its server record is read into
 * the state, with seconds converted and records reduced to ids. The list of notifications keeps
 * the one for e-mail first and the one for text messages second, and reading a record relies on
 * that order. A simplified form of the recipients can be open beside this list, and saving it
 * replaces the whole list. Default roles fill only notifications without recipients, so they don't
 * overwrite a choice.
 */
import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import { convertSeconds, type DurationUnit } from "../../core/time/durations";

// The state of a rule while somebody adds or edits it as a whole.

type Missing = null | undefined;

/** The people who are told, and through which channels. `roles` are ids. */
interface Notification {
  /**
   * Null in the built-in defaults. Such a notification can still be addressed by its two channel
   * flags, see `updateScenarioNotification`.
   */
  readonly id: string | null;
  readonly enableEmailNotification: boolean;
  readonly enableSMSNotification: boolean;
  /**
   * Counted in `reminderUnit`. Server records carry seconds here, which `readNotifications`
   * converts.
   */
  readonly reminderInterval: number | null;
  readonly reminderUnit: DurationUnit;
  readonly roles: readonly string[];
  readonly sendReminder: boolean;
  readonly notifyOnEventStart: boolean;
  readonly notifyOnEventEnd: boolean;
}

/** Recipients of e-mails and text messages in one form. */
interface SimplifiedNotifications extends Pick<
  Notification,
  "reminderInterval" | "reminderUnit" | "sendReminder"
> {
  readonly rolesToEmail: readonly string[];
  readonly rolesToText: readonly string[];
}

interface AlertSettings {
  readonly mode: "add" | "edit";
  readonly selectedScenarioId: string | null;
  readonly name: string;
  readonly addNewDevices: boolean;
  readonly readingType: string;
  readonly behavior: string;
  readonly unit: string;
  /** In units of `durationInterval`. */
  readonly duration: number | undefined;
  readonly durationInterval: DurationUnit;
  readonly reading: number | null;
  readonly secondReading: number | null;
  readonly sensorDeviceIds: readonly string[];
  readonly listTemplateIds: readonly string[];
  readonly notifications: readonly Notification[];
  /** Null unless the form for both channels is open. */
  readonly simplifiedNotifications: SimplifiedNotifications | null;
  readonly isContentGroupScenario: boolean;
  readonly isSystemScenario?: boolean;
}

interface HasId {
  readonly id: string;
}

/** A rule as the server gives it, with seconds and records in place of ids. */
interface Scenario extends Partial<
  Pick<AlertSettings, "behavior" | "name" | "reading" | "readingType" | "secondReading" | "unit">
> {
  readonly duration?: number | Missing;
  readonly durationInterval: DurationUnit;
  /**
   * Only its presence counts, for `isContentGroupScenario`; the id is not read.
   */
  readonly contentGroup?: HasId | Missing;
  /**
   * One entry is enough to mark the rule as a system scenario. What the entries say is not looked
   * at.
   */
  readonly immutable?: readonly string[] | Missing;
  readonly listTemplates?: readonly HasId[] | Missing;
  readonly sensorDevices?: readonly HasId[] | Missing;
  readonly notifications?:
    | readonly (Omit<Notification, "roles"> & {
        /**
         * Records where this is false are dropped on reading, and the flag itself is not kept in
         * the state.
         */
        readonly isActive: boolean;
        readonly roles?: readonly HasId[] | Missing;
      })[]
    | Missing;
}

interface Role extends HasId {
  readonly isSensorAdmin?: boolean | Missing;
}

/**
 * Has no channel flags, so whoever spreads it must add `BY_EMAIL` or `BY_SMS` to get a whole
 * `Notification`.
 */
export const DEFAULT_NOTIFICATION = {
  id: null,
  reminderInterval: 1,
  reminderUnit: "HOURS",
  roles: [],
  sendReminder: true,
  notifyOnEventStart: true,
  notifyOnEventEnd: true,
} as const;

/**
 * Sets both flags, because a notification counts as one for e-mail alone only if the other flag is
 * off.
 */
const BY_EMAIL = { enableEmailNotification: true, enableSMSNotification: false } as const;
const BY_SMS = { enableEmailNotification: false, enableSMSNotification: true } as const;

/**
 * The first two notifications must stay in this order: `readNotifications` takes them by position
 * as the fallbacks for e-mail and for text messages.
 */
export const INITIAL_STATE: AlertSettings = {
  mode: "add",
  selectedScenarioId: null,
  name: "New Alert",
  addNewDevices: false,
  readingType: "TEMPERATURE",
  behavior: "ABOVE",
  unit: "F",
  duration: 1,
  durationInterval: "HOURS",
  reading: 4.4,
  secondReading: null,
  sensorDeviceIds: [],
  listTemplateIds: [],
  notifications: [
    { ...DEFAULT_NOTIFICATION, ...BY_EMAIL },
    { ...DEFAULT_NOTIFICATION, ...BY_SMS },
  ],
  simplifiedNotifications: null,
  isContentGroupScenario: false,
};

const withPayload = <Payload>(payload: Payload) => ({ payload });

export const selectScenario = createAction("SELECT_SCENARIO", withPayload<string>);
export const formatScenario = createAction(
  "FORMAT_SCENARIO",
  (scenario: Scenario, roles: readonly Role[]) => ({ payload: { scenario, roles } }),
);
/**
 * In a new draft this has to come after `newScenario`, which puts back empty `roles` and so drops
 * recipients that were filled in earlier.
 */
export const setDefaultRoles = createAction("SET_DEFAULT_ROLES", withPayload<readonly Role[]>);
const updateScenario = createAction("UPDATE_SCENARIO", withPayload<Partial<AlertSettings>>);
/**
 * Replaces the whole draft, including `mode` and `selectedScenarioId`, so nothing of a rule edited
 * before remains. Without a unit it takes "F".
 */
export const newScenario = createAction("NEW_SCENARIO", (defaultUnit?: string) => ({
  payload: { defaultUnit },
}));
export const updateScenarioNotification = createAction(
  "UPDATE_SCENARIO_NOTIFICATION",
  (
    id: string | null,
    enableEmailNotification: boolean,
    enableSMSNotification: boolean,
    data: Partial<Notification>,
  ) => ({ payload: { id, enableEmailNotification, enableSMSNotification, data } }),
);
const updateScenarioNotifications = createAction(
  "UPDATE_SCENARIO_NOTIFICATIONS",
  withPayload<Partial<Notification>>,
);
/**
 * Opens the form with no recipients: roles already in `notifications` are not carried over.
 * Dispatched again, it discards what was entered.
 */
export const initializeSimplifiedNotifications = createAction("INITIALIZE_SYMPLIFY_NOTIFICATIONS");
const cancelSimplifiedNotifications = createAction("CANCEL_SYMPLIFY_NOTIFICATIONS");
export const updateSimplifiedNotifications = createAction(
  "UPDATE_SIMPLIFIED_NOTIFICATIONS",
  <Key extends keyof SimplifiedNotifications>(key: Key, value: SimplifiedNotifications[Key]) => ({
    payload: { key, value },
  }),
);
export const saveSimplifiedNotifications = createAction("SAVE_SIMPLIFIED_NOTIFICATIONS");

const idsOf = (records: readonly HasId[] | Missing): readonly string[] => (records ?? []).map(({ id }) => id);

/** Makes administrators of sensors the recipients of notifications that have none. */
const giveDefaultRoles = (state: AlertSettings, roles: readonly Role[]): AlertSettings => {
  const admins = idsOf(roles.filter(({ isSensorAdmin }) => isSensorAdmin));
  // With no administrators there is nothing to fill in, so the same state object is returned.
  if (admins.length === 0) return state;
  const notifications = state.notifications.map((one) =>
    one.roles.length === 0 ? { ...one, roles: admins } : one,
  );
  return { ...state, notifications };
};

/** Puts the rule's notifications in the usual order: first one for e-mail alone, then one for text messages alone. */
const readNotifications = (
  usual: readonly Notification[],
  records: Scenario["notifications"],
): readonly Notification[] => {
  // The interval is converted with the record's own unit, so 7200 seconds in "HOURS" become 2.
  // Null stays null, and missing roles become an empty list, which `giveDefaultRoles` can fill
  // later.
  const active = (records ?? [])
    .filter(({ isActive }) => isActive)
    .map(({ isActive: _isActive, ...one }) => ({
      ...one,
      roles: idsOf(one.roles),
      reminderInterval:
        one.reminderInterval == null ? null : convertSeconds(one.reminderInterval, one.reminderUnit),
    }));
  // The other flag has to be off, so a record for both channels matches neither search and goes to
  // the end of the list.
  const email = active.find((one) => one.enableEmailNotification && !one.enableSMSNotification);
  const sms = active.find((one) => one.enableSMSNotification && !one.enableEmailNotification);
  // Positions decide here, not flags. `more` holds what the state has beyond the first two, and
  // these are kept.
  const [usualEmail, usualSms, ...more] = usual;
  // With the usual [E, S] and active records [both, S1], this gives [E, S1], and the record for
  // both channels follows below.
  const first = [email ?? usualEmail, sms ?? usualSms].filter((one) => one !== undefined);
  // Compares objects, not flags: a second record for e-mail alone is not the one that `find`
  // returned, so it is kept here too.
  return [...first, ...more, ...active.filter((one) => one !== email && one !== sms)];
};

/**
 * Missing texts keep the draft's value, but a missing reading becomes null, so a number from the
 * draft before can't pass for the rule's own. A reading of 0 is kept. `mode` and
 * `selectedScenarioId` are left alone, as `selectScenario` sets them.
 */
const readScenario = (state: AlertSettings, scenario: Scenario): AlertSettings => {
  const { duration, durationInterval } = scenario;
  return {
    ...state,
    name: scenario.name ?? state.name,
    readingType: scenario.readingType ?? state.readingType,
    behavior: scenario.behavior ?? state.behavior,
    unit: scenario.unit ?? state.unit,
    reading: scenario.reading ?? null,
    secondReading: scenario.secondReading ?? null,
    durationInterval,
    duration: duration == null ? undefined : convertSeconds(duration, durationInterval),
    listTemplateIds: idsOf(scenario.listTemplates),
    sensorDeviceIds: idsOf(scenario.sensorDevices),
    isSystemScenario: Boolean(scenario.immutable?.length),
    isContentGroupScenario: scenario.contentGroup != null,
    notifications: readNotifications(state.notifications, scenario.notifications),
  };
};

const joinSimplified = (state: AlertSettings): AlertSettings => {
  // Saving while the form is closed leaves the notifications as they are.
  if (!state.simplifiedNotifications) return state;
  const { rolesToEmail, rolesToText, ...reminder } = state.simplifiedNotifications;
  // The reminder fields come last so that the form's values win over the defaults. Both results
  // have a null id, whatever ids the list had before.
  const common = { ...DEFAULT_NOTIFICATION, ...reminder };
  return {
    ...state,
    simplifiedNotifications: null,
    notifications: [
      { ...common, ...BY_EMAIL, roles: rolesToEmail },
      { ...common, ...BY_SMS, roles: rolesToText },
    ],
  };
};

/**
 * For `formatScenario` the record is read first and default roles are given second; the other way
 * round, the recipients in the record would not be known yet.
 */
export const alertSettingsReducer = createReducer(INITIAL_STATE, (builder) =>
  builder
    .addCase(selectScenario, (state, { payload }) => ({
      ...state,
      mode: "edit",
      selectedScenarioId: payload,
    }))
    .addCase(formatScenario, (state, { payload: { scenario, roles } }) =>
      giveDefaultRoles(readScenario(state, scenario), roles),
    )
    .addCase(setDefaultRoles, (state, { payload }) => giveDefaultRoles(state, payload))
    .addCase(updateScenario, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(newScenario, (_, { payload: { defaultUnit = "F" } }) => ({
      ...INITIAL_STATE,
      unit: defaultUnit,
    }))
    .addCase(updateScenarioNotification, (state, { payload: { id, data, ...ways } }) => {
      // With a null id both flags must match, and the first match is taken. Otherwise the id alone
      // decides, and the flags are ignored.
      const target = state.notifications.find((one) =>
        id === null
          ? one.enableEmailNotification === ways.enableEmailNotification &&
            one.enableSMSNotification === ways.enableSMSNotification
          : one.id === id,
      );
      // Changes just the one object found, even if others have the same flags. If none was found,
      // the entries stay as they were.
      const notifications = state.notifications.map((one) => (one === target ? { ...one, ...data } : one));
      return { ...state, notifications };
    })
    .addCase(updateScenarioNotifications, (state, { payload }) => ({
      ...state,
      notifications: state.notifications.map((one) => ({ ...one, ...payload })),
    }))
    .addCase(initializeSimplifiedNotifications, (state) => ({
      ...state,
      simplifiedNotifications: {
        rolesToEmail: [],
        rolesToText: [],
        reminderInterval: 1,
        reminderUnit: "HOURS",
        sendReminder: true,
      },
    }))
    .addCase(cancelSimplifiedNotifications, (state) => ({ ...state, simplifiedNotifications: null }))
    .addCase(updateSimplifiedNotifications, (state, { payload: { key, value } }) =>
      state.simplifiedNotifications
        ? { ...state, simplifiedNotifications: { ...state.simplifiedNotifications, [key]: value } }
        : state,
    )
    .addCase(saveSimplifiedNotifications, joinSimplified),
);

declare module "../../core/store/state" {
  interface State {
    /** Missing unless the sensors are on the screen. */
    readonly alertSettings?: AlertSettings;
  }
}
