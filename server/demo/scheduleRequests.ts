/*
 * Fills the demo with an open shift for each known kitchen and, for Harborside Kitchen, with
 * shifts given away, offers to take them over and swaps. It rebuilds the dated shifts with
 * `shiftsAround` and splits them into a set of coming and a set of past ones. Each request then
 * takes its shifts out of one of these sets, so the order of the requests decides who gets which
 * shift. `giveAway` and `ask` do the writing, and `takeOver` and `trade` prepare what `ask` needs.
 */
import { idOf } from "../../app/core/uuid";
import type { LocationDatabase } from "../data/locationDatabase";
import { writeRecord } from "../data/records";
import type { Decision, ShiftRelease, ShiftTrade } from "../data/scheduling";
import { personIdOf } from "./location";
import { createWriter } from "./rows";
import { atHour, type DatedShift, shiftsAround, startOfDay, writeShift } from "./schedule";

const HOUR = 3600;
const DAY = 24 * HOUR;

/**
 * The starting state of a request. `ask` spreads it before the caller's values, so a decision that
 * is passed in replaces it.
 */
export const undecided: Decision = {
  status: "PENDING_APPROVAL",
  approverId: null,
  approverReason: null,
  approvedTime: null,
};
export const decidedByMaria = (status: "APPROVED" | "DENIED", time: number, reason?: string): Decision => ({
  status,
  approverId: personIdOf("Maria Alvarez"),
  approverReason: reason ?? null,
  approvedTime: time,
});

/**
 * Touching shifts don't overlap: one that ends at 16:00 leaves its owner free for one that starts
 * at 16:00.
 */
const overlap = (a: DatedShift, b: DatedShift) => a.start < b.end && a.end > b.start;
const isSameDay = (a: DatedShift, b: DatedShift) =>
  new Date(a.start * 1000).toDateString() === new Date(b.start * 1000).toDateString();
const isOf = (name: string, { personId }: DatedShift) => personId === personIdOf(name);

/** Shifts that nobody has yet. */
const open = {
  "Harborside Kitchen": { role: "Kitchen", station: "Grill", inDays: 2, from: 16, to: 23 },
  "Old Mill Kitchen": { role: "Kitchen", station: "Dish room", inDays: 3, from: 8, to: 16 },
} as const;

function writeOpenShift(database: LocationDatabase, place: keyof typeof open, now: number): void {
  const { role, station, inDays, from, to } = open[place];
  const day = new Date(startOfDay(now, inDays) * 1000);
  const times = { start: atHour(day, from), end: atHour(day, to) };
  // The id contains the start, so the open shift gets a new id once `now` falls on another day.
  const shift = { id: idOf("open shift", place, times.start), personId: null, role, station, ...times };
  writeShift(database, createWriter(database), shift, now);
}

/** Writes requests to coworkers and managers, in every state. Each shift is in at most one request. */
export function writeShiftRequests(database: LocationDatabase, place: string, now: number): void {
  // Makes the cast below valid, since `place` is any string here. Other places get no requests.
  if (!(place in open)) return;
  writeOpenShift(database, place as keyof typeof open, now);
  if (place !== "Harborside Kitchen") return;

  // `take` picks the first match, so sorting by start makes that the earliest suitable shift.
  const shifts = shiftsAround(now, place).toSorted((a, b) => a.start - b.start);
  // Tomorrow's shifts are left to those who try the demo.
  const left = new Set(shifts.filter(({ start }) => start >= startOfDay(now, 2)));
  const over = new Set(shifts.filter(({ end }) => end < now));
  // Removes what it finds, which keeps a shift from being taken for a second request. It throws
  // when nothing fits, so a change to the weekly plan that leaves a request without a shift stops
  // the writing.
  const take = (from: Set<DatedShift>, fits: (shift: DatedShift) => boolean): DatedShift => {
    const found = [...from].find(fits);
    if (!found) throw new Error("The demo lacks a shift for its requests");
    from.delete(found);
    return found;
  };
  // Looks just at the shifts of this place, not at those that the person has in the other kitchen.
  const isFree = (name: string, shift: DatedShift) =>
    !shifts.some((own) => isOf(name, own) && overlap(own, shift));

  const giveAway = ({ id, personId }: DatedShift, reason: string) =>
    writeRecord<ShiftRelease>(database, "ShiftRelease", {
      id,
      personId,
      isOpen: true,
      reason,
      time: now - 8 * HOUR,
    });
  // Writes one request. `trade` is spread last and so overrides the defaults. `times` holds start
  // and end of each shift involved: two numbers for a pickup, four for a swap. A missing status
  // counts as accepted by the coworker, because `undecided` then leaves the request waiting for
  // approval. The coworker is part of the id, so two people can ask for the same shift.
  const ask = (
    trade: Pick<ShiftTrade, "type" | "shiftId" | "ownerId" | "coworkerId"> & Partial<ShiftTrade>,
    time: number,
  ) =>
    writeRecord<ShiftTrade>(database, "ShiftTrade", {
      id: idOf("shift trade", trade.shiftId, trade.coworkerId),
      requestedShiftId: null,
      times: [trade.shiftId, trade.requestedShiftId].flatMap((id) =>
        shifts.filter((shift) => shift.id === id).flatMap(({ start, end }) => [start, end]),
      ),
      reason: null,
      isAccepted: trade.status !== "PENDING_ACCEPTANCE",
      cancelerId: null,
      ...undecided,
      createTime: time,
      updateTime: trade.approvedTime ?? time,
      ...trade,
    });
  const takeOver = (shift: DatedShift, name: string, time: number, rest: Partial<ShiftTrade>) =>
    ask(
      {
        type: "PICKUP",
        shiftId: shift.id,
        ownerId: shift.personId,
        coworkerId: personIdOf(name),
        ...rest,
      },
      time,
    );
  /** Trades two shifts of one day, so that both people are free for the other's shift. */
  const trade = (
    from: Set<DatedShift>,
    [name, coworker]: readonly [string, string],
    reason: string,
    time: number,
    rest: Partial<ShiftTrade>,
  ) => {
    // The first search also makes sure that the coworker has a shift on that day in the same set,
    // so the second `take` finds one.
    const shift = take(
      from,
      (own) => isOf(name, own) && [...from].some((other) => isOf(coworker, other) && isSameDay(own, other)),
    );
    const requested = take(from, (other) => isOf(coworker, other) && isSameDay(shift, other));
    // The people stay as they were when the request was made, even where the shift ids are
    // exchanged below.
    const people = { ownerId: shift.personId, coworkerId: requested.personId };
    // Since the approval each has the other's shift.
    const [given, taken] = rest.status === "APPROVED" ? [requested, shift] : [shift, requested];
    ask({ type: "SWAP", shiftId: given.id, requestedShiftId: taken.id, ...people, reason, ...rest }, time);
  };

  giveAway(
    take(left, (shift) => isOf("Hannah Lindqvist", shift)),
    "Exam week",
  );
  const takers = ["Marcus Bell", "Hannah Lindqvist"];
  // Needs a shift of Aiko Tanaka for which both takers are free. Hannah Lindqvist works until
  // 19:00 from Tuesday to Saturday, which overlaps Aiko's start at 16:00, so a Sunday is what
  // fits.
  const wanted = take(
    left,
    (shift) => isOf("Aiko Tanaka", shift) && takers.every((name) => isFree(name, shift)),
  );
  const reason = "My sister is in town";
  giveAway(wanted, reason);
  // Marcus Bell asks six hours ago and Hannah Lindqvist three hours ago, both after the shift was
  // given away eight hours ago.
  takers.forEach((name, at) => takeOver(wanted, name, now - (6 - 3 * at) * HOUR, { reason }));

  trade(left, ["Lucía Herrera", "Priya Raman"], "Parents' evening", now - 3 * HOUR, {
    status: "PENDING_ACCEPTANCE",
  });
  // The empty object leaves the status unset, so this swap is accepted and waits for a manager.
  trade(left, ["Tom Becker", "Priya Raman"], "Band practice", now - 20 * HOUR, {});

  const lastWeek = now - 8 * DAY;
  trade(
    over,
    ["Hannah Lindqvist", "Aiko Tanaka"],
    "Dentist",
    lastWeek,
    decidedByMaria("APPROVED", lastWeek + HOUR),
  );
  takeOver(
    take(over, (shift) => isOf("Aiko Tanaka", shift)),
    "Marcus Bell",
    lastWeek,
    decidedByMaria("DENIED", lastWeek + 5 * HOUR, "You have enough hours that week"),
  );
}
