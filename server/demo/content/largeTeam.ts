import { toGlobalId } from "../../../app/core/globalId";
import type { ScheduleShift } from "../../../app/schedule/model/records";

/** Ids in the form that real ones have, the same in each run. */
const idOf = (kind: string, number: number) => `${kind}${number.toString(16)}`.padStart(32, "0");

const firstNames = ["Ada", "Bruno", "Chloé", "Dmitri", "Elif", "Farid", "Greta", "Hugo", "Imani", "Jonas"];
const lastNames = ["Novak", "Okoye", "Pereira", "Quinn", "Rossi", "Silva"];

/** Hours are local. The last turn begins before midnight and ends after it. */
const turns = [
  { from: 6, to: 14, station: "Prep" },
  { from: 10, to: 18, station: "Cold line" },
  { from: 15, to: 23, station: "Grill" },
  { from: 22, to: 30, station: "Night bakery" },
] as const;

const PLACES = 3;

export interface TeamMember {
  readonly id: string;
  readonly firstName: string;
  readonly lastName: string;
  /** The location where they mostly work. */
  readonly place: number;
  readonly role: "Front of house" | "Kitchen";
}

export interface TeamShift {
  readonly id: string;
  readonly place: number;
  /** Null for an open shift. */
  readonly member: TeamMember | null;
  readonly role: TeamMember["role"];
  readonly station: string;
  readonly start: number;
  readonly end: number;
  /** Its owner has given it away. */
  readonly isReleased: boolean;
}

const members: readonly TeamMember[] = lastNames.flatMap((lastName, family) =>
  firstNames.map((firstName, at) => {
    const number = family * firstNames.length + at;
    return {
      id: idOf("a", number),
      firstName,
      lastName,
      place: number % PLACES,
      role: number % 2 === 0 ? "Kitchen" : "Front of house",
    };
  }),
);

/**
 * Sixty people in three locations. They work five days of seven, also at night and over changes of the clocks. Some help out
 * at another location, one in ten is off for a week, and some shifts are open or given away. Times are unix seconds.
 */
export function largeTeam(firstDay: Date, days = 31) {
  const timeAt = (day: number, hour: number) =>
    new Date(firstDay.getFullYear(), firstDay.getMonth(), firstDay.getDate() + day, hour).getTime() / 1000;
  const timeOff = members
    .filter((_, number) => number % 10 === 3)
    .map((member, at) => ({
      id: idOf("c", at),
      member,
      start: timeAt(7 * (at % 4), 0),
      end: timeAt(7 * (at % 4) + 7, 0) - 1,
    }));
  const shifts = Array.from({ length: days }, (_, day) => day).flatMap((day) =>
    members.flatMap((member, number): readonly TeamShift[] => {
      const week = Math.floor((day + number) / 7);
      if ((day + number) % 7 > 4) return [];
      const { from, to, station } = turns[(number + week) % turns.length]!;
      const [start, end] = [timeAt(day, from), timeAt(day, to)];
      if (timeOff.some((off) => off.member === member && start < off.end && end > off.start)) return [];
      const shift = day * members.length + number;
      const helpsOut = shift % 11 === 0;
      return [
        {
          id: idOf("b", shift),
          place: (member.place + (helpsOut ? 1 : 0)) % PLACES,
          member: shift % 29 === 0 ? null : member,
          role: member.role,
          station,
          start,
          end,
          isReleased: shift % 31 === 0 && shift % 29 !== 0,
        },
      ];
    }),
  );
  return { members, shifts: shifts.toSorted((a, b) => a.start - b.start), timeOff };
}

/** A shift as the server's query gives it, for tests without a server. */
export const answerOf = ({ id, place, member, role, station, ...shift }: TeamShift): ScheduleShift => ({
  id: toGlobalId("ScheduleShift", id),
  parentId: toGlobalId("ScheduleShift", id),
  person: member && {
    id: toGlobalId("Person", member.id),
    firstName: member.firstName,
    lastName: member.lastName,
  },
  role: { id: toGlobalId("Role", role), name: role },
  stations: [{ name: station }],
  location: { id: toGlobalId("Location", idOf("d", place)), name: `Kitchen ${place + 1}` },
  startTimestamp: shift.start,
  endTimestamp: shift.end,
  isReleased: shift.isReleased,
  isVolume: false,
  pickUpRequests: [],
});
