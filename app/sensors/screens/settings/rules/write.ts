/*
 * Sends rules and their channels to the server through the commit function that the caller passes
 * in. An existing rule is written in two independent parts, its condition and its channels, while
 * a new one is created together with its channels and then tied to its sensor. Where several
 * requests depend on each other they are awaited in turn, and those that don't run side by side.
 * Nothing is caught here, so a failed request rejects the promise and the later steps are left
 * out.
 */
import type { Commit } from "../../../../graphql/client/intention";
import type { TemperatureScale } from "../../../constants";
import { isSimulationOn } from "../../../simulation";
import { getScenarioUnit } from "../../../units";
import type { SensorSettings_online_addSensorDeviceToScenario_Mutation as AddSensor } from "../__generated__/SensorSettings_online_addSensorDeviceToScenario_Mutation.graphql";
import type { SensorSettings_online_createPushNotification_Mutation as CreateNotification } from "../__generated__/SensorSettings_online_createPushNotification_Mutation.graphql";
import type { SensorSettings_online_createScenario_Mutation as CreateScenario } from "../__generated__/SensorSettings_online_createScenario_Mutation.graphql";
import type { SensorSettings_online_deleteScenarioNotification_Mutation as DeleteNotification } from "../__generated__/SensorSettings_online_deleteScenarioNotification_Mutation.graphql";
import type { SensorSettings_online_updateScenario_Mutation as UpdateScenario } from "../__generated__/SensorSettings_online_updateScenario_Mutation.graphql";
import type { SensorSettings_online_updateScenarioNotification_Mutation as UpdateNotification } from "../__generated__/SensorSettings_online_updateScenarioNotification_Mutation.graphql";
import {
  addSensorDeviceToScenario,
  createNotification,
  createScenario,
  deleteNotification,
  updateNotification,
  updateScenario,
} from "../SensorSettings";
import { type Channel, CHANNEL_KINDS, getChannelFlags, type NotifiedRole } from "./channels";
import type { Rule, Sensor } from "./rules";
import { DEFAULT_UPPER_READING } from "./thresholds";

/** The values of a new rule. */
const DEFAULT_SCENARIO = {
  alertType: "ALERT",
  behavior: "ABOVE",
  duration: 3600,
  durationInterval: "HOURS",
  isSettingsAlert: true,
  reading: DEFAULT_UPPER_READING,
  readingType: "TEMPERATURE",
  secondReading: null,
} as const;

/**
 * Just these two fields, so that the defaults of a new rule fit as well as a whole rule.
 */
type Timing = Pick<Rule, "duration" | "durationInterval">;

/**
 * The reminder's interval is a copy of the rule's duration. After a change of duration the
 * channels have to be written too, or reminders keep the old interval.
 */
const getNotificationInput = (channel: Channel, { duration, durationInterval }: Timing) => ({
  ...getChannelFlags(channel.kind),
  notifyCompanyAdmins: channel.notifyCompanyAdmins,
  notifyContentGroupAdmins: channel.notifyContentGroupAdmins,
  notifyLocationAdmins: channel.notifyLocationAdmins,
  notifyOnEventStart: true,
  notifyOnEventEnd: true,
  // The reminder comes when the condition has lasted as long again.
  reminderInterval: duration,
  reminderUnit: durationInterval,
  roleIds: channel.roles.map(({ id }) => id),
  sendReminder: channel.sendReminder,
});

/**
 * Each kind has its own mutation. If one request fails the whole promise rejects, but the others
 * have already been sent. An empty list sends nothing.
 */
const createChannels = (commit: Commit, scenarioId: string, channels: readonly Channel[], timing: Timing) =>
  Promise.all(
    channels.map((channel) =>
      commit<CreateNotification>({
        mutation: createNotification[channel.kind],
        variables: { scenarioId, ...getNotificationInput(channel, timing) },
      }),
    ),
  );

/**
 * New recipients are saved before old records are deleted: wherever this fails, nobody is left out who was told before
 * and still should be.
 */
export const writeChannels = async (commit: Commit, rule: Rule): Promise<void> => {
  // Channels without an id are skipped, since their records are made by createChannels and the
  // rule isn't given the new ids.
  const update = (channels: readonly Channel[]) =>
    Promise.all(
      channels.flatMap(({ id, ...channel }) =>
        id === undefined
          ? []
          : commit<UpdateNotification>({
              mutation: updateNotification,
              variables: { id, ...getNotificationInput(channel, rule) },
            }),
      ),
    );
  const { notifications } = rule;
  // Must come first. If one record serves all three kinds, push takes it over, and email and SMS
  // need their own before it is cut down.
  await createChannels(
    commit,
    rule.id,
    notifications.filter(({ id }) => id === undefined),
    rule,
  );
  // A channel's own record may have to take in recipients who so far were told only through a
  // shared one, so it is saved before that one changes.
  await update(notifications.filter((channel) => !channel.isShared));
  // Saving sets the flags to one kind alone, so from here on the shared record no longer serves
  // the others. By now each of those has a record that does.
  await update(notifications.filter((channel) => channel.isShared));
  // Surplus records go last, when their recipients have been saved elsewhere.
  await Promise.all(
    rule.notificationIdsToDelete.map((id) =>
      commit<DeleteNotification>({ mutation: deleteNotification, variables: { id } }),
    ),
  );
};

/**
 * Sends the condition and the lists as a whole, not just what has changed. Channels are left out;
 * they are written by writeChannels.
 */
export const writeRule = async (commit: Commit, rule: Rule): Promise<void> => {
  const { alertType, behavior, conditionType, duration, durationInterval, id, listTemplates } = rule;
  const { reading, readingType, secondReading, unit, window, windowInterval } = rule;
  await commit<UpdateScenario>({
    mutation: updateScenario,
    variables: {
      id,
      alertType,
      behavior,
      conditionType,
      duration,
      durationInterval,
      listTemplateIds: (listTemplates ?? []).map((list) => list.id),
      reading,
      readingType,
      secondReading,
      unit,
      window,
      windowInterval,
    },
  });
};

/** Adds a rule, and lets it watch the sensor only once there are people to tell. Gives its id. */
export const writeNewRule = async (
  commit: Commit,
  sensor: Sensor,
  admins: readonly NotifiedRole[],
  scale: TemperatureScale,
): Promise<string> => {
  // The fields after the spread override the defaults, so a sensor with simulation gets the
  // simulated type. The reading stays 5 degrees Celsius on either scale; only the unit differs.
  const { payload } = await commit<CreateScenario>({
    mutation: createScenario,
    variables: {
      ...DEFAULT_SCENARIO,
      addNewDevices: false,
      name: sensor.name ?? "",
      readingType: isSimulationOn(sensor.simulation) ? "TEMPERATURE_SIMULATED" : DEFAULT_SCENARIO.readingType,
      unit: getScenarioUnit(DEFAULT_SCENARIO.readingType, scale),
    },
  });
  const scenarioId = payload.scenario?.id;
  // Without an id neither channels nor the sensor can be attached, so it ends here.
  if (scenarioId === undefined) throw new Error("The server has made no rule");
  // All three kinds get a record at once, though only push has recipients to begin with. None has
  // an id, as they are still to be created.
  const channels = CHANNEL_KINDS.map((kind): Channel => ({
    kind,
    notifyCompanyAdmins: false,
    notifyContentGroupAdmins: false,
    notifyLocationAdmins: false,
    roles: kind === "push" ? admins : [],
    sendReminder: false,
  }));
  // The defaults serve as the timing, so the reminder's interval is 3600 like the new rule's
  // duration.
  await createChannels(commit, scenarioId, channels, DEFAULT_SCENARIO);
  // If creating the channels fails, this isn't reached, and the rule exists without watching the
  // sensor.
  await commit<AddSensor>({
    mutation: addSensorDeviceToScenario,
    variables: { scenarioId, sensorDeviceId: sensor.id },
  });
  return scenarioId;
};
