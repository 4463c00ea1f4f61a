/*
 * Builds the options for settings that take a single value, each with a translated label and, in
 * many cases, an explanation. They are functions, so `t` runs on each call rather than once at
 * import. Most lists are fixed; those for alert types, durations and food simulation depend on the
 * sensor or rule passed in. Time values are in seconds.
 */
import type { RadioOption } from "../../../../components/RadioButtons/RadioButton";
import { ONE_DAY_IN_SECONDS, ONE_HOUR_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../../../core/time";
import { t } from "../../../../core/translator";
import { formatDuration } from "../../../formatDuration";
import { getAlertReadingTypeText } from "../../../readingTexts";
import { isSimulationOn } from "../../../simulation";

// Options of the settings with one choice.

type Missing = null | undefined;

/**
 * The values are those that rules hold in `alertType`. `as const` keeps them as literal types, so
 * a radio setting built on them can't yield any other string.
 */
export const getPriorityOptions = () =>
  [
    {
      label: t("Critical"),
      value: "ALERT",
      details: t(
        'Most severe. Notifications will include the word "Critical" and alerts will display as RED on the dashboard, indicating they require immediate attention.',
      ),
    },
    {
      label: t("Warning"),
      value: "WARNING",
      details: t(
        'Notifications will include the word "Warning" and alerts will display as YELLOW on the dashboard.',
      ),
    },
  ] as const;

/**
 * "BETWEEN" can't be chosen here, although `getConditionText` can word a rule that has it.
 */
export const getRangeOptions = () =>
  [
    {
      label: t("Above"),
      value: "ABOVE",
      details: t(
        "Alert will trigger when readings are above a specific threshold (i.e. too warm or too humid).",
      ),
    },
    {
      label: t("Below"),
      value: "BELOW",
      details: t(
        "Alert will trigger when readings are below a specific threshold (i.e. too cold or too dry).",
      ),
    },
    {
      label: t("Outside"),
      value: "OUTSIDE",
      details: t("Alert will trigger when readings are either above or below the specified thresholds."),
    },
  ] as const;

/**
 * The values are booleans, so "OFF" is a real choice of `false` and must not be treated as nothing
 * chosen.
 */
export const getReminderOptions = () =>
  [
    {
      label: t("OFF"),
      value: false,
      details: t(
        "Only the initial notification is sent when an alert is triggered. Reminder notifications are disabled.",
      ),
    },
    {
      label: t("ON"),
      value: true,
      details: t(
        "A notification is sent when an alert is triggered. If the alert remains unresolved, up to 2 additional reminder notifications will be sent. Recommended only for critical alerts.",
      ),
    },
  ] as const;

/**
 * The two types differ in how time out of range counts: one unbroken stretch, or a sum within a
 * time window.
 */
export const getConditionTypeOptions = () =>
  [
    {
      label: t("Continuous"),
      value: "CONTINUOUS",
      details: t("Alert will trigger when readings stay out of range for the whole duration."),
    },
    {
      label: t("Cumulative"),
      value: "CUMULATIVE",
      details: t(
        "Alert will trigger when the time out of range adds up to the duration within a time window.",
      ),
    },
  ] as const;

/**
 * The lengths offered for a time window, in seconds. `getScenarioTimeWindowOptions` lists them in
 * the order written here, so a new entry belongs in its place by length.
 */
export const ALERT_TIME_WINDOW_DURATION = {
  ONE_WEEK: 7 * ONE_DAY_IN_SECONDS,
  TWO_WEEKS: 14 * ONE_DAY_IN_SECONDS,
  THREE_WEEKS: 21 * ONE_DAY_IN_SECONDS,
} as const;

/**
 * Dividing by the seconds of a day gives the count for the label: the value for two weeks becomes
 * "14 days". The value itself stays in seconds.
 */
export const getScenarioTimeWindowOptions = (): readonly RadioOption<number>[] =>
  Object.values(ALERT_TIME_WINDOW_DURATION).map((value) => ({
    label: t({ one: "%{count} day", other: "%{count} days" }, { count: value / ONE_DAY_IN_SECONDS }),
    value,
  }));

/**
 * Air temperature is offered for every sensor, humidity only if the sensor reports it, and
 * simulated temperature only while a simulation is on. The simulation also changes the labels:
 * with "FRIDGE", plain "Temperature" becomes "Air temperature". The order of the array is the
 * order on the screen.
 */
export const getAlertTypeOptions = (readingTypes: readonly string[], simulation: string | Missing) =>
  [
    {
      isOffered: readingTypes.includes("HUMIDITY"),
      label: t("Humidity"),
      value: "HUMIDITY",
      details: t("Alert will monitor the ambient air humidity level."),
    },
    {
      isOffered: true,
      label: getAlertReadingTypeText("TEMPERATURE", simulation),
      value: "TEMPERATURE",
      details: t("Alert will monitor the ambient air temperature."),
    },
    {
      isOffered: isSimulationOn(simulation),
      label: getAlertReadingTypeText("TEMPERATURE_SIMULATED", simulation),
      value: "TEMPERATURE_SIMULATED",
      details: t(
        "Alert will monitor the food temperature which is simulated based on changes in ambient air temperature.",
      ),
    },
  ].filter(({ isOffered }) => isOffered);

/**
 * Fourteen usual durations in ascending order, from 15 minutes to one day. The hours include
 * halves, so 1.5 becomes 5400 seconds.
 */
const DURATIONS: readonly number[] = [
  ...[15, 30, 45].map((minutes) => minutes * ONE_MINUTE_IN_SECONDS),
  ...[1, 1.5, 2, 2.5, 3, 4, 5, 6, 12, 18].map((hours) => hours * ONE_HOUR_IN_SECONDS),
  ONE_DAY_IN_SECONDS,
];

/** Adds the rule's own duration, which may be an unusual one if the rule was made elsewhere. */
export const getDurationOptions = (duration?: number | null): readonly RadioOption<number>[] => {
  // A value that is missing or already listed needs no extra entry. Otherwise it is added and
  // sorted in: 600 seconds lands before 900, the first usual one. Without it, the drawer would
  // show such a rule with nothing selected. The spread makes a new array, so the shared list never
  // grows.
  const durations =
    duration == null || DURATIONS.includes(duration)
      ? DURATIONS
      : [...DURATIONS, duration].toSorted((one, other) => one - other);
  return durations.map((value) => ({ label: formatDuration({ duration: value }), value }));
};

/** "OFF" is locked while a rule watches the simulated temperature. */
export const getSimulationOptions = (locked = false): readonly RadioOption<string>[] => [
  {
    label: t("OFF"),
    value: "NONE NONE",
    ...(locked && {
      disabled: true,
      details: t(
        "Food simulation cannot be turned off until all simulated temperature alerts for this sensor are changed to air temperature or deleted.",
      ),
    }),
  },
  { label: t("Frozen core temperature"), value: "FREEZER CORE" },
  { label: t("Frozen surface temperature"), value: "FREEZER SURFACE" },
  { label: t("Refrigerated core temperature"), value: "FRIDGE CORE" },
  { label: t("Refrigerated surface temperature"), value: "FRIDGE SURFACE" },
];
