/*
 * Managers' changes to one sensor go from a tablet to the server as requests, which may be
 * refused, repeated or left unanswered. Each step either gives the rule a new reading or creates a
 * pause of the alerts. At the end, the server's rule must hold a reading from the collected list,
 * while pauses are checked by the counting function handed over with their request.
 */
import { toGlobalId } from "../app/core/globalId";
import type { Chance } from "../app/platform/random/chance";
import { readRecords } from "../server/data/records";
import type { AlertPause } from "../server/data/sensors";
import { scenarioIdOf } from "../server/demo/content/sensors";
import { personIdOf } from "../server/demo/location";
import { deviceIdOf } from "../server/demo/sensors";
import { nameEntry } from "./edits";
import type { Requests } from "./requests";
import type { Tablet, World } from "./world";

const MANAGERS = ["Maria Alvarez", "Daniel Okafor"].map(personIdOf);
const RULE = scenarioIdOf("Fridge too warm");
const SENSOR = deviceIdOf("Harborside Kitchen", { name: "Walk-in cooler" });
const READ_RULE = "SELECT reading FROM ScenarioCondition WHERE scenarioId = ? AND active = 1";

/** Lets managers change a sensor's rule or turn its alerts off, on several tablets at once. */
export class Sensors {
  private readonly readings: number[];

  constructor(
    private readonly world: World,
    private readonly requests: Requests,
  ) {
    // The reading at the start counts as right too, since the server may refuse all later ones.
    this.readings = [this.readRule()];
  }

  act(chance: Chance, tablet: Tablet, count: number): string {
    const id = nameEntry(count);
    const personId = chance.pick(MANAGERS);
    if (chance.happens(0.5)) {
      // Noted before the server answers, because a request without an answer may still have been
      // carried out.
      this.readings.push(count);
      const input = { id: toGlobalId("Scenario", RULE), reading: count };
      this.requests.send(tablet, { personId, mutation: "updateScenario", input, id });
      return `sets a sensor's rule to ${count}`;
    }
    const now = this.world.server.database().clock.read();
    const input = {
      sensorDeviceIds: [toGlobalId("SensorDevice", SENSOR)],
      startTimestamp: now,
      endTimestamp: now + 3600,
      readingTypes: ["TEMPERATURE"],
      reason: id,
    };
    const mutation = "createSensorAlertDisable";
    // The pause carries the request's id as its reason, so a request that was carried out twice
    // counts 2 and becomes a fault there.
    this.requests.send(tablet, { personId, mutation, input, id, count: () => this.countPauses(id) });
    return `turns alerts off with ${id}`;
  }

  findFaults(): readonly string[] {
    const reading = this.readRule();
    return this.readings.includes(reading) ? [] : [`A sensor's rule says ${reading}, which nobody has set`];
  }

  private countPauses(id: string): number {
    const pauses = readRecords<AlertPause>(this.world.server.database(), "AlertPause");
    return pauses.filter(({ reason }) => reason === id).length;
  }

  private readRule(): number {
    const [rule] = this.world.server.database().query(READ_RULE, RULE);
    // Gives NaN if the rule has no active condition.
    return Number(rule?.reading);
  }
}
