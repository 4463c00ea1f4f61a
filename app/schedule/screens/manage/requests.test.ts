/*
 * Checks, without drawing a screen, how the manager's choices become query variables, how events
 * become rows and how time off is counted. The events are plain objects with just the fields that
 * the rows read. The clock is driven, so "today" is hour 0 until a test sets another time.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { ana, ben } from "../../../testing/people";
import { atHour, shiftAt } from "../../../testing/shifts";
import { getTotalTimeOffRequests, getSummaryStart } from "./countTimeOff";
import { FilterChipState, getVariables, ManagerSegmentedButtons } from "./requestFilter";
import { getRequestRows } from "./requestRows";

const time = driveClock();

const choice = {
  activeButtonIndex: ManagerSegmentedButtons.PENDING,
  selectedFilterChip: FilterChipState.DEFAULT,
  selectedPeopleIds: [],
  ownPersonId: "me",
};

test("asks for what waits from today on, and for a year of what is decided", () => {
  expect(getVariables(choice)).toMatchObject({
    filter: {
      dataType: ["SHIFT", "AVAILABILITY", "AVAILABILITY_EXCEPTION", "AVAILABILITY_GROUP"],
      requestType: ["SWAP", "PICKUP", "TIMEOFF", "AVAILABILITY"],
      requestStatus: ["PENDING_APPROVAL"],
      personIds: [],
      excludePersonIds: ["me"],
      startTimestamp: atHour(0),
    },
    sortOrder: { orderBy: "SUBMIT_TIME", orderDirection: "ASC" },
  });
  // Decided requests are looked up as trades instead of shifts, and the manager's own are among
  // them.
  const denied = getVariables({
    ...choice,
    activeButtonIndex: ManagerSegmentedButtons.DENIED,
    selectedFilterChip: FilterChipState.PICKUPS,
    selectedPeopleIds: ["ana"],
  });
  expect(denied).toMatchObject({
    filter: { requestType: ["PICKUP"], requestStatus: ["DENIED"], personIds: ["ana"] },
    sortOrder: { orderDirection: "DESC" },
  });
  expect(denied.filter.dataType[0]).toBe("SHIFT_TRADE");
  expect(denied.filter).not.toHaveProperty("excludePersonIds");
});

test("a trade stands there once, and a shift once for all who want it", () => {
  const shift = shiftAt(32, 40);
  const trade = {
    id: "trade",
    status: "PENDING_APPROVAL",
    originalShiftOwner: ana,
    requestedShiftOwner: ben,
    scheduleShift: shift,
    requestedShift: shiftAt(56, 64),
  };
  const wish = (id: string, person: object, status = "PENDING_APPROVAL") => ({
    id,
    status,
    requestedShiftOwner: person,
  });
  // The first two events are both sides of one trade. The third has an old swap and a wish of
  // Ben's that are denied, and both must vanish, which leaves two pending wishes for one shift.
  const events = [
    { id: "1", scheduleShift: { ...shift, swapRequest: trade } },
    { id: "2", scheduleShift: { ...shiftAt(56, 64), swapRequest: trade } },
    {
      id: "3",
      scheduleShift: {
        ...shiftAt(80, 84),
        swapRequest: { ...trade, id: "old", status: "DENIED" },
        pickUpRequests: [wish("a", ana), wish("b", ben), wish("c", ben, "DENIED")],
      },
    },
  ];
  const getRows = (given: readonly object[]) => getRequestRows(given as Parameters<typeof getRequestRows>[0]);
  const rows = getRows(events);
  // Three events give two rows. The pickup path has no query because two people want the shift.
  expect(
    rows.map(({ title, subtitle, timeFrames, path }) => [title, subtitle, timeFrames.length, path]),
  ).toEqual([
    ["Ana Ruiz, Ben Adler", "Want to trade shifts", 2, "/manageTrade/trade"],
    ["Ana Ruiz, Ben Adler", "Want to pick up a shift", 1, "/managePickup/family%20of%2080-84"],
  ]);
  // Their times stand in the order of the names, and since the approval each has the other's shift.
  const [approved] = getRows([{ id: "4", scheduleShiftTrade: { ...trade, status: "APPROVED" } }]);
  expect(approved).toMatchObject({ title: rows[0]?.title, timeFrames: rows[0]?.timeFrames.toReversed() });
});

test("in January the last 30 days reach back into the old year", () => {
  // The summary then starts 30 days before January 10, at midnight on December 11.
  time.set(new Date(2026, 0, 10, 9).getTime());
  // Month -1 of 2026 is December 2025, since `Date` carries it over into the year before.
  const off = (month: number, day: number) => ({
    node: { scheduleAvailability: { startTimestamp: new Date(2026, month, day).getTime() / 1000 } },
  });
  expect(getSummaryStart()).toBe(new Date(2025, 11, 11).getTime() / 1000);
  // December 20 and January 3 lie within the last 30 days, so the month's total is 2, though it
  // spans two calendar months. For the year just January 3 counts: December 20 belongs to 2025,
  // and January 20 is still to come.
  expect(getTotalTimeOffRequests({ edges: [off(-1, 20), off(0, 3), off(0, 20)] })).toEqual({
    totalRequestsThisMonth: 2,
    totalRequestsThisYear: 1,
  });
  expect(getTotalTimeOffRequests(null)).toBeUndefined();
});
