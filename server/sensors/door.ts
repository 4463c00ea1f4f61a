import type { LocationDatabase } from "../data/locationDatabase";
import { readRecord, writeRecord } from "../data/records";
import type { SensorIncident } from "../data/sensors";

const DEGREES = 8;

/** Opens or closes the door of a cooler, to see an alert come and go. `now` is in seconds. */
export function moveDoor(database: LocationDatabase, cooler: string, isOpen: boolean, now: number): void {
  const sensorIds = database
    .query(
      "SELECT sensor.id FROM SensorZoneInstance sensor JOIN SensorZone zone ON zone.id = sensorZoneId WHERE name = ?",
      cooler,
    )
    .map(({ id }) => String(id));
  const id = `door of ${cooler}`;
  const opened = isOpen ? now : (readRecord<SensorIncident>(database, "SensorIncident", id)?.start ?? now);
  writeRecord<SensorIncident>(database, "SensorIncident", {
    id,
    sensorIds,
    degrees: DEGREES,
    start: opened,
    end: isOpen ? null : now,
  });
}
