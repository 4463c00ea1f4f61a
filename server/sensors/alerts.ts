/*
 * Walks through a span of time in fixed steps, for each rule and each device that it covers, and
 * opens or closes rows of ScenarioEvent as the readings demand. Between steps it carries two
 * things: the alert that is open, if there is one, and the time when the last one ended. The rows
 * go through RowChanges, while the details of an alert, with the people to notify, are a record of
 * their own under the same id.
 */
import { ScenarioEvent } from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import type { TemperatureScale } from "../../app/sensors/constants";
import { celsiusToFahrenheit, getTemperatureUnitSymbol } from "../../app/sensors/units";
import { randomId } from "../connection/secrets";
import type { LocationDatabase } from "../data/locationDatabase";
import { readRecords, writeRecord } from "../data/records";
import type { RowChanges } from "../data/rowChanges";
import type { AlertBlackout, AlertDetails, AlertPause, ScenarioNotification } from "../data/sensors";
import { type Row, tableOf } from "../data/tables";
import { offUntil } from "./alertsOff";
import { findStart, INTERVAL, isBroken, isRaised, readRules, type Rule } from "./rules";
import type { Heard, Sensor } from "./sensor";

const { TEMPERATURE, TEMPERATURE_SIMULATED, HUMIDITY, BATTERY, DISCONNECT } = enums.SensorReadingTypeEnum;
const MINUTE = 60;

/** People whom a rule notifies, once for each way: push, e-mail or text message. */
export function findTold(database: LocationDatabase, scenarioId: string): AlertDetails["told"] {
  const told = readRecords<ScenarioNotification>(database, "ScenarioNotification")
    .filter((notification) => notification.scenarioId === scenarioId && notification.isActive)
    .flatMap((notification) => {
      // A way that is switched off leaves `false` here and yields nobody below.
      const methods = [
        notification.enablePushNotification && "PUSH",
        notification.enableEmailNotification && "EMAIL",
        notification.enableSMSNotification && "SMS",
      ] as const;
      // The left joins keep people who are in no group, since company admins are found by their
      // own row. Somebody in several matching groups would come up several times without DISTINCT.
      const people = database.query(
        `SELECT DISTINCT person.id FROM Person person
         LEFT JOIN Person_Has_Group member ON member.personId = person.id AND member.active = 1
         LEFT JOIN "Group" role ON role.id = member.groupId
         WHERE person.active = 1 AND (role.id IN (SELECT value FROM json_each(?))
           OR (? AND person.adminAccess = 1) OR (? AND role.adminAccess = 1))`,
        JSON.stringify(notification.roleIds),
        Number(notification.notifyCompanyAdmins),
        Number(notification.notifyLocationAdmins),
      );
      return methods.flatMap((method) =>
        method ? people.map(({ id }) => ({ method, personId: String(id) })) : [],
      );
    });
  // Several notifications of one rule may reach the same person in the same way. The key joins way
  // and person, so push and e-mail to one person both stay.
  const unique = new Map(told.map((one) => [`${one.method} ${one.personId}`, one]));
  return [...unique.values()].map((one) => ({ id: randomId(), ...one }));
}

/** The scale in which the company's people read what sensors measure. */
function findScale(database: LocationDatabase): TemperatureScale {
  const [company] = database.query("SELECT temperatureUnit FROM CompanyGlobalSettings LIMIT 1");
  // Without settings, or with any unit but "C", it is Fahrenheit.
  return company?.temperatureUnit === "C" ? "CELSIUS" : "FAHRENHEIT";
}

/** In English, as checklists show it. */
function describe(
  { readingType, behavior, reading, secondReading, duration }: Rule,
  scale: TemperatureScale,
): string {
  if (readingType === DISCONNECT) return "Nothing is heard of it";
  if (readingType === BATTERY) return "Its battery is low";
  const show = (value: number | null) =>
    readingType === HUMIDITY
      ? `${value} %`
      : `${celsiusToFahrenheit(Number(value), scale)} ${getTemperatureUnitSymbol(scale)}`;
  const words = { ABOVE: "Above", BELOW: "Below", BETWEEN: "Between", OUTSIDE: "Outside" };
  const side = words[behavior as keyof typeof words] ?? "Above";
  const bounds = secondReading === null ? show(reading) : `${show(reading)} and ${show(secondReading)}`;
  // A humidity rule above 60 with a duration of 1800 seconds reads "Above 60 % for 30 minutes".
  return `${side} ${bounds} for ${duration / MINUTE} minutes`;
}

/** Ends the alerts of sensors and gateways that were deleted, at the time of the deletion. */
export function endOrphanedAlerts(changes: RowChanges): void {
  // An alert belongs to a gateway or to a sensor's zone, and `coalesce` takes whichever was
  // joined. If neither row exists, the comparison gives NULL and the alert stays open.
  const orphaned = changes.database.query(
    `SELECT alert.*, coalesce(gateway.updateTime, sensor.updateTime) AS deletionTime FROM ScenarioEvent alert
     LEFT JOIN SensorHub gateway ON gateway.id = alert.sensorHubId
     LEFT JOIN SensorZoneInstance sensor ON sensor.sensorZoneId = alert.sensorZoneId
     WHERE alert.endTime IS NULL AND coalesce(gateway.active, sensor.active) = 0`,
  );
  // The time of deletion is taken out of the row because it comes from the join and is no column
  // of the alert.
  for (const { deletionTime: time = null, ...alert } of orphaned)
    changes.update(tableOf(ScenarioEvent), alert, { endTime: time, endedTime: time, updateTime: time });
}

/** A time with both ends included. */
interface Span {
  readonly from: number;
  readonly until: number;
}

interface Devices {
  readonly sensors: readonly Sensor[];
  readonly gateways: readonly Heard[];
}

/** Raises and ends the alerts of all rules in a span of time. */
export function watch(changes: RowChanges, { sensors, gateways }: Devices, { from, until }: Span): void {
  const { database } = changes;
  endOrphanedAlerts(changes);
  const schedules = {
    pauses: readRecords<AlertPause>(database, "AlertPause"),
    blackouts: readRecords<AlertBlackout>(database, "AlertBlackout"),
  };
  const [location] = database.query("SELECT * FROM Location LIMIT 1");
  const zone = String(location?.timezone ?? "UTC");
  const events = tableOf(ScenarioEvent);

  // Follows one rule on one device through the span. `place` has a single entry, the column that
  // ties an alert to its device and the id in it, and serves both to find alerts and to fill new
  // ones. `valueAt` gives null where nothing was heard.
  const follow = (rule: Rule, device: Heard, place: Row, valueAt: (time: number) => number | null) => {
    const sensorId = String(device.row.id);
    const [column, id] = Object.entries(place)[0]!;
    // An open alert sorts first, otherwise the one that ended last.
    const [latest] = database.query(
      `SELECT * FROM ScenarioEvent WHERE scenarioId = ? AND ${column} = ?
       ORDER BY endTime IS NULL DESC, endTime DESC LIMIT 1`,
      rule.id,
      id,
    );
    // Without an earlier alert `latest` is undefined, which is not null, so nothing counts as
    // open.
    let open = latest?.endTime === null ? latest : undefined;
    let since = Number(latest?.endTime ?? 0);
    // Alerts end only at these steps, so an end can be recorded up to one interval after the
    // reading that caused it.
    for (let time = from; time <= until; time += INTERVAL) {
      const value = valueAt(time);
      // As long as nothing is heard, nobody knows whether an alert is over. Only the rule on silence can tell.
      if (value === null && rule.readingType !== DISCONNECT) continue;
      // A step either ends an alert or raises one, not both. A new one needs a device that has
      // existed for the rule's whole duration: created at 10000 with a duration of 1800, it can
      // raise none before 11800. Pauses and blackouts are asked about only here, so they don't end
      // an alert that is already open.
      if (open) {
        if (isBroken(rule, value)) continue;
        changes.update(events, open, { endTime: time, endedTime: time, updateTime: time });
        open = undefined;
        since = time;
      } else if (
        time - rule.duration >= Number(device.row.createTime) &&
        isRaised(rule, valueAt, time, since) &&
        offUntil(schedules, { sensorId, time, zone }, rule.readingType) === null
      ) {
        // `startTime` is where `findStart` puts the beginning, `startedTime` the step at which the
        // alert was raised. The times come from the step and not from the clock, so a span handled
        // late gets the same ones.
        const event = {
          id: randomId(),
          scenarioId: rule.id,
          ...place,
          companyId: location?.companyId ?? null,
          locationId: location?.id ?? null,
          description: describe(rule, findScale(database)),
          startTime: findStart(rule, valueAt, time, Number(device.row.createTime)),
          startedTime: time,
          serverStopped: 0,
          createTime: time,
          updateTime: time,
        };
        changes.insert(events, event);
        // The rule's bounds and the people told are copied as they are now, so the record doesn't
        // depend on later changes of the rule.
        writeRecord<AlertDetails>(database, "AlertDetails", {
          id: event.id,
          alertType: rule.alertType,
          readingType: rule.readingType as AlertDetails["readingType"],
          behavior: rule.behavior as AlertDetails["behavior"],
          reading: rule.reading,
          secondReading: rule.secondReading,
          value,
          told: findTold(database, rule.id),
        });
        // Read back as a stored row, because a later step of this loop may hand it to `update` as
        // the row to change.
        open = database.find(events, event);
      }
    }
  };

  for (const rule of readRules(database)) {
    const isSilence = rule.readingType === DISCONNECT;
    for (const sensor of sensors) {
      const { row } = sensor;
      // Alerts of sensors are kept by zone, so a sensor without one has nowhere to put them.
      if (row.sensorZoneId === null) continue;
      // A rule without a list of sensors goes for all of them.
      if (rule.sensorIds && !rule.sensorIds.includes(String(row.id))) continue;
      // Where a sensor doesn't simulate food, a rule on food goes by the air.
      const isByAir =
        rule.readingType === TEMPERATURE_SIMULATED && !sensor.readingTypes.includes(TEMPERATURE_SIMULATED);
      // The copy keeps the rule's id and bounds, but the description and details of its alerts
      // name the air temperature.
      const watched = isByAir ? { ...rule, readingType: TEMPERATURE } : rule;
      // Silence has no readings of its own: a sensor is silent when its temperature is null.
      const type = isSilence ? TEMPERATURE : watched.readingType;
      follow(watched, sensor, { sensorZoneId: row.sensorZoneId ?? null }, (time) =>
        sensor.valueAt(type, time),
      );
    }
    // Rules bound to certain sensors leave gateways out. A gateway measures nothing, so 1 merely
    // says that it was heard.
    if (isSilence && rule.sensorIds === null)
      for (const gateway of gateways)
        follow(rule, gateway, { sensorHubId: gateway.row.id ?? null }, (time) =>
          gateway.isHeard(time) ? 1 : null,
        );
  }
}
