/*
 * Keeps one list of demo alerts and uses it twice, so that alerts and sensor readings tell the
 * same story. `writeAlerts` stores each alert as an event with its details, and `listWarmings`
 * works backwards from the alerts on warmth to the warm spells behind them. Both have to be called
 * with the same `now`, because the list counts its times back from it.
 */
import { idOf } from "../../app/core/uuid";
import { ScenarioEvent } from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import type { AlertDetails } from "../data/sensors";
import { findTold } from "../sensors/alerts";
import { sensorZoneIdOf } from "./content/places";
import { DAY, HOUR, MINUTE, scenarioIdOf, scenarios, type Zone, zones } from "./content/sensors";
import { companyId, locationIdOf } from "./location";
import type { Writer } from "./rows";

interface DemoAlert {
  readonly zone: Zone["name"];
  readonly rule: string;
  /**
   * Unix seconds, like `ended`.
   */
  readonly began: number;
  /** Null while it lasts. */
  readonly ended: number | null;
  readonly text: string;
  /**
   * In the unit of the reading. Temperatures are in Celsius, though the texts name limits in
   * Fahrenheit: 41 °F is 5 °C.
   */
  readonly value: number;
}

/** Alerts of doors that stood open at deliveries. */
const OPEN_DOORS = 24;
/**
 * Four zones that take turns. The peak value below also repeats after four, so each zone keeps its
 * own: 6 for the walk-in cooler, 9 for the bar fridge.
 */
const OFTEN_OPEN = ["Walk-in cooler", "Fish drawer", "Dessert fridge", "Bar fridge"] as const;

const listAlerts = (now: number): readonly DemoAlert[] => {
  const text = "Above 41 °F for 30 minutes";
  return [
    // The station's gasket is torn, which shows in the lists too.
    { zone: "Salad station", rule: "Fridge too warm", began: now - 3 * HOUR, ended: null, text, value: 7.4 },
    // The wine cabinet has the other kinds of alert.
    {
      zone: "Wine cabinet",
      rule: "Battery low",
      began: now - 2 * DAY,
      ended: null,
      text: "Battery at 18 %",
      value: 18,
    },
    {
      zone: "Wine cabinet",
      rule: "Wine too damp",
      began: now - 30 * HOUR,
      ended: null,
      text: "Above 65 % for 2 hours",
      value: 72,
    },
    // The cooler's battery ran down, and then the sensor fell silent.
    {
      zone: "Patio cooler",
      rule: "Battery low",
      began: now - 5 * DAY,
      ended: null,
      text: "Battery at 6 %",
      value: 6,
    },
    {
      zone: "Patio cooler",
      rule: "Sensor silent",
      began: now - 3 * DAY,
      ended: null,
      text: "Nothing is heard of it",
      value: 0,
    },
    {
      zone: "Walk-in freezer",
      rule: "Freezer too warm",
      began: now - 5 * DAY,
      ended: now - 5 * DAY + 2 * HOUR,
      text: "Above 10 °F for an hour",
      value: -9.5,
    },
    ...Array.from({ length: OPEN_DOORS }, (_, at): DemoAlert => {
      // Starts six days ago and goes back a day and 35 minutes at each step, so the alerts don't
      // fall on the same time of day. The last, with `at` 23, began 29 days, 13 hours and 25
      // minutes ago.
      const began = now - (at + 6) * DAY - at * 35 * MINUTE;
      const zone = OFTEN_OPEN[at % OFTEN_OPEN.length]!;
      // Lasts 40 to 80 minutes. `listWarmings` takes 20 minutes off the end, so the warm spell
      // still ends after the alert began.
      const ended = began + (40 + (at % 5) * 10) * MINUTE;
      return { zone, rule: "Fridge too warm", began, ended, text, value: 6 + (at % 4) };
    }),
  ];
};

/** The warm times that the alerts on warmth came from. */
export const listWarmings = (now: number) =>
  listAlerts(now)
    .filter(({ rule }) => rule.endsWith("too warm"))
    .map(({ zone, began, ended, value }) => ({
      zone,
      start: began - 35 * MINUTE,
      end: ended && ended - 20 * MINUTE,
      degrees: value - zones.find(({ name }) => name === zone)!.celsius,
    }));

export function writeAlerts(database: LocationDatabase, write: Writer, place: string, now: number): void {
  for (const { zone, rule, began, ended, text: description, value } of listAlerts(now)) {
    // Each rule in the list has to be the name of a scenario, or reading `condition` below throws.
    const condition = scenarios.find(({ name }) => name === rule)!;
    // Uses the alert's age instead of its start, so the id doesn't depend on when the demo is
    // written. Alerts of one zone and rule need different ages.
    const id = idOf("alert", place, zone, rule, now - began);
    write(ScenarioEvent, {
      id,
      scenarioId: scenarioIdOf(rule),
      sensorZoneId: sensorZoneIdOf(place, zone),
      companyId,
      locationId: locationIdOf(place),
      description,
      startTime: began,
      startedTime: began,
      endTime: ended,
      endedTime: ended,
      serverStopped: 0,
      createTime: began,
      updateTime: ended ?? began,
    });
    // `findTold` is asked about the scenario here, which is why `writeSensors` calls `writeRules`
    // before `writeAlerts`.
    writeRecord<AlertDetails>(database, "AlertDetails", {
      id,
      alertType: condition.alertType ?? "ALERT",
      readingType: condition.readingType as AlertDetails["readingType"],
      behavior: condition.behavior as AlertDetails["behavior"],
      reading: condition.reading,
      secondReading: null,
      value,
      told: findTold(database, scenarioIdOf(rule)),
    });
  }
}
