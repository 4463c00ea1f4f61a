import { idOf } from "../../app/core/uuid";
import {
  ClockPunch,
  ClockPunchFlag,
  ClockPunchHasFlag,
  GeoLocation,
  ShiftActivity,
} from "../../app/database/entities";
import { GeoLocationType } from "../../app/database/entities/company";
import { enums } from "../../app/graphql/types/enums";
import type { LocationDatabase } from "../data/locationDatabase";
import { tableOf } from "../data/tables";
import { createWriter, type Writer } from "./rows";
import { type DatedShift, shiftsAround } from "./schedule";

const MINUTE = 60;
const HOUR = 3600;

const WHARF = { latitude: 43.6559, longitude: -70.2522 };
const flagKinds = ["Early in", "Late in", "Early out", "Late out", "No shift", "Over maximum shift"];
const flagIdOf = (kind: string) => idOf("punch flag", kind);

/** The same shift always gets the same few minutes more or less. One in a dozen begins late. */
function timesOf({ id, start, end }: DatedShift) {
  const minutes = Number.parseInt(id.slice(0, 4), 16);
  const isLate = minutes % 12 === 0;
  return {
    isLate,
    clockIn: start + (isLate ? 24 : -(minutes % 9)) * MINUTE,
    clockOut: end + (minutes % 7) * MINUTE,
  };
}

function writePunch(write: Writer, shift: DatedShift, isOver: boolean): void {
  const { isLate, clockIn, clockOut } = timesOf(shift);
  const id = idOf("punch", shift.id);
  const breakStart = (shift.start + shift.end) / 2 - 15 * MINUTE;
  const inGeoLocationId = idOf("place of the punch", id);
  write(GeoLocation, {
    id: inGeoLocationId,
    type: GeoLocationType.CLOCK_PUNCH,
    ...WHARF,
    createTime: clockIn,
  });
  write(ClockPunch, {
    id,
    parentId: id,
    inGeoLocationId,
    personId: shift.personId,
    clockIn,
    clockOut: isOver ? clockOut : null,
    manualIn: 0,
    manualOut: 0,
    type: 0,
    resolved: 0,
    lateInFlag: isLate ? 1 : 0,
    createTime: clockIn,
    updateTime: isOver ? clockOut : clockIn,
  });
  if (isOver)
    write(ShiftActivity, {
      id: idOf("break", id),
      clockPunchId: id,
      parentId: idOf("break", id),
      scheduleShiftId: shift.id,
      scheduleShiftActivityId: idOf("planned break", shift.id),
      editPersonId: shift.personId,
      type: enums.ShiftActivityTypeEnum.BREAK,
      startTime: breakStart,
      endTime: breakStart + 30 * MINUTE,
      createTime: breakStart,
      updateTime: breakStart + 30 * MINUTE,
    });
  if (isLate)
    write(ClockPunchHasFlag, {
      id: idOf("flag", id),
      clockPunchParentId: id,
      clockPunchFlagId: flagIdOf("Late in"),
      note: "24 minutes after the start of the shift",
      resolved: 0,
      createTime: clockIn,
      updateTime: clockIn,
    });
}

/**
 * What people clocked up to the first day, on which those on shift are clocked in. From then on whoever uses the demo is
 * the one to clock people in and out, perhaps at a tablet that has yet to send it. Only what the first day began is ended
 * here.
 */
export function writePunches(database: LocationDatabase, place: string, now: number): void {
  const begun = shiftsAround(now, place).filter(({ start }) => start <= now);
  const isOver = ({ end }: DatedShift) => end + HOUR < now;
  if (database.query("SELECT id FROM ClockPunchFlag LIMIT 1").length === 0) {
    const write = createWriter(database);
    flagKinds.forEach((name, at) => write(ClockPunchFlag, { id: flagIdOf(name), name, type: at + 1 }));
    for (const shift of begun) writePunch(write, shift, isOver(shift));
    return;
  }
  for (const shift of begun.filter(isOver)) {
    const [open] = database.query(
      "SELECT * FROM ClockPunch WHERE id = ? AND active = 1 AND clockOut IS NULL",
      idOf("punch", shift.id),
    );
    const { clockOut } = timesOf(shift);
    if (open) database.update(tableOf(ClockPunch), open, { clockOut }, database.clock.change());
  }
}
