/*
 * Checks which shifts a person may drop or trade, the address that a request opens, and the
 * wording of a shift's length. The first cases send a raw shift through `rawToFormattedShift` as
 * "ana" sees it, so they test the status that it derives together with the rule that reads it.
 */
import { expect, test, vi } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { driveClock } from "../../testing/clock";
import { atHour, shiftAt } from "../../testing/shifts";
import { SCHEDULING_ROUTES } from "../paths";
import type { ScheduleShift } from "./records";
import { getDurationString, goToRequestView, isActionMenuEnabled } from "./shiftRequests";
import { rawToFormattedShift } from "./shifts";

driveClock();

/**
 * The shift carries a global id while the rule gets the bare "here", so a match also proves the
 * conversion.
 */
const here = { location: { id: toGlobalId("Location", "here") } };
const elsewhere = { location: { id: toGlobalId("Location", "elsewhere") } };
const ben = { id: "ben" };

// Where no roles are given, the person has "cook". Both cases of a shift taken back lack
// `isReleased`, so even a pending request left on it doesn't block.
test.each<[string, boolean, Partial<ScheduleShift>, (readonly string[])?]>([
  ["is still to come", true, here],
  ["begins this second", false, { ...here, startTimestamp: atHour(9.5) }],
  ["is in a role that the person doesn't have", false, here, ["server"]],
  ["is at another location, whatever the role", true, elsewhere, []],
  ["is being traded", false, { ...here, swapRequest: { id: "trade" } }],
  ["is dropped", false, { ...here, isReleased: true }],
  ["was dropped and taken back", true, { ...here, pickUpRequests: [{ id: "1", status: "CANCELED" }] }],
  [
    "was taken back before a manager decided",
    true,
    { ...here, pickUpRequests: [{ id: "1", status: "PENDING_APPROVAL" }] },
  ],
  ["is open for everybody", false, { ...here, person: ben, isReleased: true }],
])("a shift that %s can be dropped or traded: %s", (_name, isEnabled, fields, roles = ["cook"]) => {
  const shift = rawToFormattedShift(shiftAt(12, 16, fields), "ana");
  expect(isActionMenuEnabled(shift, new Set(roles), "here")).toBe(isEnabled);
});

test("the request's address names only the shifts that are known", () => {
  const push = vi.fn();
  goToRequestView({
    type: "TRADE",
    push,
    myShiftId: "",
    coworkerShiftId: "a=",
    isCalendarRoute: false,
    groupBy: "time",
  });
  // An empty id leaves no parameter, `false` stays, and "=" is escaped.
  expect(push).toHaveBeenCalledExactlyOnceWith(
    `${SCHEDULING_ROUTES.REQUEST_SHIFT}/TRADE?coworkerShiftId=a%3D&groupBy=time&isCalendarRoute=false`,
  );
});

// In the last case both flags are set: an open length wins over an estimate.
test.each([
  [1, false, false, "1 hour shift"],
  [7.5, false, false, "7.5 hour shift"],
  [1, false, true, "1 hour shift (estimated)"],
  [8, true, true, "Duration to be determined (TBD)"],
])("%s hours read as a length", (count, isOpen, isEstimated, text) => {
  expect(getDurationString(count, isOpen, isEstimated)).toBe(text);
});
