import { idOf } from "../../app/core/uuid";
import type { LocationDatabase } from "../data/locationDatabase";
import { createWriter } from "./rows";
import { type DatedShift, shiftsAround, writeShift } from "./schedule";

const QUARTER = 15 * 60;
const LONGEST = 4 * 3600;

/**
 * On the first day everybody who is on shift is clocked in, so nobody would be left to try it with. Therefore whoever
 * is off for longest stands in for somebody, and can be clocked in on time at whatever hour the demo begins.
 */
export function writeStandIn(database: LocationDatabase, place: string, now: number): void {
  const distance = ({ start, end }: DatedShift) => Math.max(start - now, now - end, 0);
  const byDistance = shiftsAround(now, place).toSorted((one, other) => distance(one) - distance(other));
  const nearest = new Map<string, DatedShift>();
  for (const shift of byDistance) if (!nearest.has(shift.personId)) nearest.set(shift.personId, shift);
  const own = [...nearest.values()].at(-1);
  // Everybody is on shift already, and nobody can be on two at once.
  if (!own || distance(own) === 0) return;
  const start = Math.ceil(now / QUARTER) * QUARTER;
  const end = own.start > start ? Math.min(own.start, start + LONGEST) : start + LONGEST;
  const standIn = { ...own, id: idOf("stand-in", place), start, end };
  writeShift(database, createWriter(database), standIn, now);
}
