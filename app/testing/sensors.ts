/*
 * Builds alerts, readings, sensors and gateways whose times are counted back from the moment of
 * the call. Where a builder takes `fields`, they are spread last and win over the defaults, but a
 * list such as `readings` is replaced whole.
 */
import { nowInSeconds } from "../core/time";
import type { AlertEvent, Gateway, Sensor } from "../sensors/screens/dashboard/records";

/**
 * In seconds: 5 minutes ago is 300 less than now, and a negative number gives a time ahead.
 */
export const minutesAgo = (minutes: number): number => nowInSeconds() - 60 * minutes;

/** An alert that began a minute ago. It is critical by default. */
export const alertOn = (
  readingType: AlertEvent["readingType"],
  fields: Partial<AlertEvent> = {},
): AlertEvent => ({
  id: `${readingType} ${JSON.stringify(fields)}`,
  isActive: true,
  startTimestamp: minutesAgo(1),
  endTimestamp: null,
  alertType: "ALERT",
  readingType,
  behavior: readingType === "BATTERY" ? "LOW" : "ABOVE",
  reading: 5,
  secondReading: null,
  value: 9,
  duration: 600,
  scenario: null,
  ...fields,
});

export const readingOf = (type: AlertEvent["readingType"], value: number, minutes = 5) => ({
  type,
  value,
  readingTimestamp: minutesAgo(minutes),
});

/** A sensor in use that measured 4 °C five minutes ago. */
export const sensorCalled = (name: string, fields: Partial<Sensor> = {}): Sensor => ({
  id: name,
  name,
  userReadableId: "0000a1b2",
  isActive: true,
  lastReadTime: minutesAgo(5),
  lastConfigureTimestamp: null,
  simulation: null,
  batteryDrainVibration: false,
  isInBlackout: false,
  blackoutEndTimestamp: null,
  readings: [readingOf("TEMPERATURE", 4)],
  scenarioEvents: [],
  ...fields,
});

/**
 * The name is also the id, so gateways in one test need different names unless `fields` sets an
 * id.
 */
export const gatewayCalled = (name: string, fields: Partial<Gateway> = {}): Gateway => ({
  id: name,
  name,
  isActive: true,
  authTimestamp: minutesAgo(1),
  loRaNodeId: null,
  scenarioEvents: [],
  ...fields,
});
