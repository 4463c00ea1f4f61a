/*
 * Adds a larger team's month to locations that are already in the registry: people with their
 * roles, stations, shifts, released shifts and time off. The content is made once for a first day
 * and then divided among the locations by their place in the registry's order. Rows that a table
 * already holds are filtered out before writing, so a further run adds only what is absent. Each
 * location is written in a transaction of its own.
 */
import { idOf } from "../../app/core/uuid";
import { Person, PersonHasGroup, ScheduleAvailability, Station } from "../../app/database/entities";
import { enums } from "../../app/graphql/types/enums";
import { writeRecord } from "../data/records";
import type { ScheduleDay, ShiftRelease } from "../data/scheduling";
import type { Services } from "../services";
import { largeTeam } from "./content/largeTeam";
import { roleIdOf } from "./location";
import { createWriter, withoutWritten } from "./rows";
import { stationIdOf, writeShift } from "./schedule";

const DAYS_BEFORE = 10;

/**
 * Gives three locations of the demo a month with sixty more people, of whom ten days are over. All of them have the PIN
 * 0000.
 */
export function writeLargeTeam({
  registry,
  database,
  now,
}: Pick<Services, "registry" | "database" | "now">): void {
  const today = new Date(now());
  // Local midnight ten days ago. A day below 1 runs back into the month before: on 4 March the day
  // is -6, which is 22 February in a common year.
  const first = new Date(today.getFullYear(), today.getMonth(), today.getDate() - DAYS_BEFORE);
  const { members, shifts, timeOff } = largeTeam(first);
  const time = Math.floor(now() / 1000);
  const times = { createTime: time, updateTime: time };
  registry.locations().forEach(({ id: locationId, companyId }, place) => {
    const tables = database(locationId);
    const here = shifts.filter((shift) => shift.place === place);
    // A location without shifts gets nothing, not even the people. The others get all the members,
    // whichever of them work there.
    if (here.length === 0) return;
    tables.transaction(() => {
      const write = createWriter(tables);
      for (const { id, firstName, lastName, role } of withoutWritten(tables, "Person", members)) {
        write(Person, { id, companyId, firstName, lastName, pin: "0000", language: "en", ...times });
        write(PersonHasGroup, {
          id: idOf("membership", id),
          personId: id,
          groupId: roleIdOf(role),
          locationId,
          ...times,
        });
      }
      // Many shifts name the same station, so the names are reduced to one each before the rows
      // are made.
      const stations = [...new Set(here.map(({ station }) => station))].map((name) => ({
        id: stationIdOf(name),
        name,
      }));
      for (const station of withoutWritten(tables, "Station", stations)) write(Station, station);
      // A shift without a member is written with no person. One that is already in the table is
      // skipped together with its release.
      for (const { member, ...shift } of withoutWritten(tables, "ScheduleShift", here)) {
        writeShift(tables, write, { ...shift, personId: member?.id ?? null }, time);
        if (shift.isReleased)
          writeRecord<ShiftRelease>(tables, "ShiftRelease", {
            id: shift.id,
            personId: member?.id ?? null,
            isOpen: true,
            reason: null,
            time,
          });
      }
      for (const { id, member, start, end } of withoutWritten(tables, "ScheduleAvailability", timeOff))
        write(ScheduleAvailability, {
          id,
          companyId,
          locationId,
          personId: member.id,
          type: enums.AvailabilityTypeEnum.TIMEOFF,
          allDay: 1,
          startTime: start,
          endTime: end,
          reason: "Family",
          approved: 1,
          approveTime: time,
          ...times,
        });
      // Goes over all the shifts, also those written before. Shifts of one day give the same id
      // and start: one at 14:30 and one at 9:00 both lead to that day's local midnight, in
      // seconds.
      for (const { start } of here) {
        const day = new Date(start * 1000).setHours(0, 0, 0, 0) / 1000;
        writeRecord<ScheduleDay>(tables, "ScheduleDay", { id: idOf("schedule", day), start: day });
      }
    });
  });
}
