/*
 * Checks how the calendar turns one day's shifts into sections by role, person and time, and into
 * the list of shifts offered for a trade. The grouping functions take what `format` returns, which
 * is the day as "ana" sees it with the role "cook", while the drawer takes raw connections.
 * Expected ids are the start and end hours, unless a shift is given an id of its own.
 */
import { expect, test } from "vitest";
import { connectionOf } from "../../testing/answers";
import { driveClock } from "../../testing/clock";
import { atHour, shiftAt } from "../../testing/shifts";
import {
  buildCalendarDrawerShifts,
  buildCalendarScheduleShiftsByPerson,
  buildCalendarScheduleShiftsByRole,
  buildTimeViewSections,
  formatCalendarShifts,
  getDayTimestampFromUrl,
  groupAndOrganizeShiftsByPerson,
  groupAndOrganizeShiftsByRoleAndStation,
} from "./calendar";
import type { ScheduleShift } from "./records";

// The fallback to today is compared with `atHour(0)`, so the present time has to lie in the day
// from which `atHour` counts.
driveClock();

const format = (...shifts: readonly ScheduleShift[]) =>
  formatCalendarShifts(connectionOf(...shifts), "ana", new Set(["cook"]));
const at = (...names: readonly string[]) => ({ stations: names.map((name) => ({ name })) });

test("an open shift shows as one to those who have its role", () => {
  const open = (id: string) => shiftAt(12, 16, { person: null, role: { id } });
  // Ana lacks the role of the second open shift, so it shows as merely scheduled. The third has
  // the default person, Ana herself.
  const shifts = format(open("cook"), open("server"), shiftAt(12, 16));
  expect(shifts.map(({ cardStatus }) => cardStatus)).toEqual(["availablePickup", "scheduled", "mine"]);
  expect(formatCalendarShifts(null, "ana", new Set())).toEqual([]);
});

// "soon" and a missing parameter become NaN, and "0" becomes 0. All are falsy, so `||` falls back
// to today's midnight.
test.each([
  ["?dayTimestamp=1773200000&groupBy=role", 1_773_200_000],
  ["?dayTimestamp=soon", atHour(0)],
  ["?dayTimestamp=0", atHour(0)],
  ["", atHour(0)],
])("the address '%s' names a day", (search, day) => {
  expect(getDayTimestampFromUrl({ search })).toBe(day);
});

test("roles have their stations, and a shift stands at each of its own", () => {
  const server = { role: { id: "server", name: "admin of tables" } };
  const sections = groupAndOrganizeShiftsByRoleAndStation(
    format(
      shiftAt(14, 16),
      shiftAt(12, 16, at("Grill", "Bar")),
      shiftAt(11, 16, at("Grill")),
      shiftAt(10, 16, server),
    ),
  );
  const names = sections.map(({ role, data }) => [
    role,
    data.map((group) => [group.station, group.data.map(({ id }) => id)]),
  ]);
  // Lower-case "admin of tables" precedes "Cook", so case doesn't decide the order. Its only group
  // keeps the empty label, since "No station" is written only beside other stations.
  expect(names).toEqual([
    ["admin of tables", [["", ["10-16"]]]],
    [
      "Cook",
      [
        ["Bar", ["12-16"]],
        ["Grill", ["11-16", "12-16"]],
        ["No station", ["14-16"]],
      ],
    ],
  ]);
  // 12-16 stands at two stations, so its id occurs twice in the flat list.
  expect(buildCalendarScheduleShiftsByRole(sections).map(({ id }) => id)).toEqual([
    "10-16",
    "12-16",
    "11-16",
    "12-16",
    "14-16",
  ]);
});

test("people come by their names, and last what nobody has", () => {
  const of = (firstName: string) => ({ person: { id: firstName, firstName } });
  const sections = groupAndOrganizeShiftsByPerson(
    format(
      shiftAt(8, 9, of("Zoe")),
      shiftAt(8, 10, { person: null }),
      shiftAt(8, 11, of("ben")),
      shiftAt(8, 12, of("Zoe")),
    ),
  );
  // "Not assigned" is added after sorting. Sorted with the names, it would stand between "ben" and
  // "Zoe".
  expect(sections.map(({ title }) => title)).toEqual(["ben", "Zoe", "Not assigned"]);
  expect(buildCalendarScheduleShiftsByPerson(sections).map(({ id }) => id)).toEqual([
    "8-11",
    "8-9",
    "8-12",
    "8-10",
  ]);
});

test("what has ended stands apart, today alone", () => {
  const shifts = format(shiftAt(6, 9), shiftAt(7, 14), shiftAt(15, 20));
  const split = (isToday: boolean) =>
    buildTimeViewSections(shifts, isToday, atHour(14)).map(({ data: [group] }) =>
      group.shifts.map(({ id }) => id),
    );
  // 7-14 ends exactly at the given time, 14:00. The comparison is strict, so it hasn't ended yet.
  expect(split(true)).toEqual([["6-9"], ["7-14", "15-20"]]);
  expect(split(false)).toEqual([[], ["6-9", "7-14", "15-20"]]);
});

test("the drawer offers coworkers' shifts, and says which can't be had", () => {
  const mySelectedShift = format(shiftAt(10, 14, { id: "mine" }))[0]!;
  const of = (id: string, ...roles: readonly string[]) => ({
    id,
    person: { id, roles: roles.map((role) => ({ id: role })) },
  });
  const server = { role: { id: "server" } };
  // The first three are left out altogether: Ana's own shift, one without an owner, and one whose
  // role Ana doesn't have.
  const day = [
    shiftAt(10, 14, { id: "mine" }),
    shiftAt(11, 15, { id: "open", person: null }),
    shiftAt(11, 15, { ...of("other role", "host"), role: { id: "host" } }),
    shiftAt(11, 15, of("same hours", "cook")),
    shiftAt(15, 18, { ...of("server", "server"), ...server }),
    shiftAt(15, 18, { ...of("also cook", "server", "cook"), ...server }),
    shiftAt(19, 22, of("busy", "cook")),
    shiftAt(15, 18, { ...of("dropped", "cook"), isReleased: true }),
  ];
  const offer = (chosen: typeof mySelectedShift | null) =>
    buildCalendarDrawerShifts({
      calendarDaySchedule: connectionOf(...day),
      overlappingShifts: connectionOf(shiftAt(13, 15, { ...of("busy", "cook"), id: "in the way" })),
      userSchedule: { edges: [{ node: { scheduleShift: day[0] } }] },
      mySelectedShift: chosen,
      personId: "ana",
      personRoleIds: new Set(["cook", "server"]),
    }).map(({ id, cardStatus }) => [id, cardStatus]);
  // "same hours" overlaps the offered 10 to 14, but Ana gives that one away. "busy" also works 13
  // to 15 and couldn't take over the offered shift, so even the 19 to 22 one is disabled.
  expect(offer(mySelectedShift)).toEqual([
    ["same hours", "scheduled"],
    ["server", "disabled"],
    ["also cook", "scheduled"],
    ["busy", "disabled"],
    ["dropped", "disabled"],
  ]);
  // With nothing offered, neither roles nor overlaps rule a shift out, but a released one stays
  // disabled.
  expect(offer(null).filter(([, status]) => status === "disabled")).toEqual([["dropped", "disabled"]]);
});
