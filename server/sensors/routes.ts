/*
 * Answers two requests that a device signs with its own id and key: averages of a sensor's
 * readings, and the setup of a gateway. Both find the device first and then work in the database
 * of its location, not of one that the request names. Readings are computed through the sensor for
 * each request and averaged step by step.
 */
import { HTTP_CREATED, sensorHubs, sensorReadings } from "../../app/core/constants";
import { SensorHub } from "../../app/database/entities";
import { requireDevice } from "../connection/access";
import { randomId } from "../connection/secrets";
import { readRecords } from "../data/records";
import type { ConnectedDevice } from "../data/registry";
import type { SensorIncident } from "../data/sensors";
import { tableOf } from "../data/tables";
import { type Call, headerOf, Refusal, requireText, type Routes } from "../http/call";
import type { Services } from "../services";
import { INTERVAL } from "./rules";
import { readSensor, type Sensor } from "./sensor";

/** Seconds from one average to the next. */
const STEPS: Readonly<Record<string, number>> = {
  TWENTY_MINUTES: 1200,
  ONE_HOUR: 3600,
  TWELVE_HOURS: 43_200,
  ONE_DAY: 86_400,
};
/**
 * Limits the work of one request. In steps of twenty minutes it allows 6,000,000 seconds, a little
 * over 69 days.
 */
const MOST_VALUES = 5000;

/** The device that a header names: "Device ", followed by the Base64 of its id and key. */
function requireSignedDevice(services: Services, { headers }: Call): ConnectedDevice {
  // Without a header both parts are empty, which is refused below like any other kind.
  const [kind, credentials = ""] = (headerOf(headers, "authorization") ?? "").split(" ");
  const [deviceId, ...key] = Buffer.from(credentials, "base64").toString("utf8").split(":");
  if (kind !== "Device" || !deviceId) throw new Refusal(401, "The device does not say who it is");
  return requireDevice(services, { deviceId, deviceKey: key.join(":") });
}

/**
 * Gives a pair of start and average for each step, with both ends included. A step in which
 * nothing was heard gives null rather than 0, so it shows as a gap; without a sensor, that is
 * every step.
 */
function averages(sensor: Sensor | null, type: number, from: number, to: number, step: number) {
  const values: [number, number | null][] = [];
  for (let start = from; start <= to; start += step) {
    const measured: number[] = [];
    // Readings are taken from the step's own start: one of 1200 seconds has two, at 0 and 900, and
    // a whole day has 96. The last step stops at `to`.
    for (let time = start; time < start + step && time <= to; time += INTERVAL) {
      const value = sensor?.valueAt(type, time) ?? null;
      if (value !== null) measured.push(value);
    }
    const total = measured.reduce((sum, value) => sum + value, 0);
    values.push([start, measured.length > 0 ? total / measured.length : null]);
  }
  return values;
}

/**
 * Takes the first name of a JSON list and ignores further ones.
 */
const onlyOne = (text: string): string => {
  const names: unknown = JSON.parse(text);
  return Array.isArray(names) && typeof names[0] === "string" ? names[0] : "";
};

/** Requests that devices make for themselves, no matter who is signed in. */
export const sensorRoutes = (services: Services): Routes => ({
  [`GET ${sensorReadings}`]: (call) => {
    const { locationId } = requireSignedDevice(services, call);
    const ask = (name: string) => requireText(Object.fromEntries(call.query), name);
    // Devices ask for whole days, so for today the end lies in the future.
    const [from, to] = [Number(ask("from")), Math.min(Number(ask("to")), services.now() / 1000)];
    const step = STEPS[ask("granularity")];
    // Written as a negation so that text which is no number is refused too: comparisons with NaN
    // are false. A start in the future fails as well, since `to` was cut to now.
    if (step === undefined || !(from >= 0 && from <= to) || (to - from) / step > MOST_VALUES)
      throw new Refusal(400, "No such range");
    if (onlyOne(ask("locationIds")) !== locationId) throw new Refusal(403, "That is another location");

    const database = services.database(locationId);
    const id = onlyOne(ask("sensorZoneInstanceIds"));
    // An unknown sensor is no error: it gets a series of nulls.
    const [row] = database.query("SELECT * FROM SensorZoneInstance WHERE id = ?", id);
    const incidents = readRecords<SensorIncident>(database, "SensorIncident");
    const values = averages(
      row ? readSensor(database, row, incidents) : null,
      Number(ask("type")),
      from,
      to,
      step,
    );
    return { body: { results: { series: [{ values }] } } };
  },

  /** A gateway of this name that was never heard is taken again: the device may have missed the first answer. */
  [`POST ${sensorHubs}`]: (call) => {
    const { locationId } = requireSignedDevice(services, call);
    const name = requireText(call.body, "name");
    const database = services.database(locationId);
    const time = Math.floor(services.now() / 1000);
    const times = { lastConfigureTime: time, updateTime: time };
    const hubs = tableOf(SensorHub);
    // `authTime` stays null until the gateway is first heard, at least 60 seconds after
    // `updateTime`. Taking the row again renews `updateTime`, so that wait starts over. Once
    // heard, a gateway is not matched, and the same name makes a new row.
    const [known] = database.query(
      "SELECT * FROM SensorHub WHERE name = ? AND active = 1 AND authTime IS NULL",
      name,
    );
    const [location] = database.query("SELECT companyId FROM Location WHERE id = ?", locationId);
    if (known) database.update(hubs, known, times, database.clock.change());
    else
      database.insert(
        hubs,
        { id: randomId(), name, ...location, locationId, ...times, createTime: time },
        database.clock.change(),
      );
    // Made anew for each answer, so a repeated request gets another token for the same row.
    return { status: HTTP_CREATED, body: { data: { sensorHub: { token: randomId() } } } };
  },
});
