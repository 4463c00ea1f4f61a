/*
 * Stores how a place plans its shifts: which roles it schedules, its note to the staff, the times
 * without time off and the hourly figures in `wages`. The values come from the tables `settings`
 * and `wages`, and `writeScheduleSettings` turns their day counts into times relative to `now`.
 */
import { GroupLocationSettings } from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import { SCHEDULING_SETTINGS, type SchedulingSettings, type Wage } from "../data/scheduling";
import { type RoleName, roles } from "./content/people";
import { locationIdOf, personIdOf, roleIdOf } from "./location";
import { createWriter } from "./rows";
import { startOfDay } from "./schedule";

interface PlaceSettings {
  readonly note?: readonly string[];
  /** The roles that the location plans, and how many people of each may be off on one day. */
  readonly roles: Readonly<Partial<Record<RoleName, number | null>>>;
  /** Times without time off: in how many days each begins, and how many days it lasts. */
  readonly blocked?: readonly (readonly [first: number, days: number])[];
}

/**
 * Null means that a role is planned without a limit, while a role that is left out isn't planned
 * at all.
 */
const settings: Readonly<Record<string, PlaceSettings>> = {
  "Harborside Kitchen": {
    note: [
      "The harbor festival begins on Saturday. Come a little earlier: the bridge is closed from noon on.",
      "Aprons are back from the laundry, in the locker room.",
      "Whoever opens turns on the fryers first. They take forty minutes.",
      "Staff meal is at four, before the evening begins.",
      "The new oven is for bread only until everybody has been shown how it works.",
      "Ask for time off at least two weeks ahead, please.",
      "Questions about shifts? Talk to Maria or Daniel.",
    ],
    roles: { "General manager": null, Chef: null, Kitchen: 2, "Front of house": 2 },
  },
  "Old Mill Kitchen": { roles: { "General manager": null, Kitchen: 1 }, blocked: [[18, 14]] },
};

const wages = {
  "Maria Alvarez": 38,
  "Daniel Okafor": 32,
  "Priya Raman": 21.5,
  "Tom Becker": 22,
  "Lucía Herrera": 20,
  "Hannah Lindqvist": 18.5,
  "Marcus Bell": 17,
  "Aiko Tanaka": 19,
};

export function writeScheduleSettings(database: LocationDatabase, place: string, now: number): void {
  // A place without an entry still gets its records, with no planned roles, no note and no blocked
  // times.
  const { note, roles: planned, blocked = [] }: PlaceSettings = settings[place] ?? { roles: {} };
  const write = createWriter(database);
  // Goes through all roles, not just the planned ones, so the others are stored with
  // `useForScheduling` 0. The test with `in` matters because a planned role may have null as its
  // limit.
  for (const role of Object.keys(roles) as RoleName[])
    write(GroupLocationSettings, {
      locationId: locationIdOf(place),
      groupId: roleIdOf(role),
      useForScheduling: role in planned ? 1 : 0,
      timeOffRequestsDayLimit: planned[role] ?? null,
      active: 1,
      createTime: now,
      updateTime: now,
    });
  // The fixed id allows one such record in a database. A blocked time ends at the first second
  // after it: `[18, 14]` runs from the start of day 18 to the start of day 32.
  writeRecord<SchedulingSettings>(database, "SchedulingSettings", {
    id: SCHEDULING_SETTINGS,
    note: note?.join("\n") ?? null,
    allowPreferred: true,
    maxHours: 40,
    blocked: blocked.map(([first, days]) => ({
      start: startOfDay(now, first),
      end: startOfDay(now, first + days),
    })),
  });
  // The same for each place, with the person's id as the key.
  for (const [name, amount] of Object.entries(wages))
    writeRecord<Wage>(database, "Wage", { id: personIdOf(name), amount });
}
