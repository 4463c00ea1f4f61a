import { expect, test } from "vitest";
import { toGlobalId } from "../../core/globalId";
import { atHour } from "../../testing/shifts";
import { formatMultiLocationStatuses, getSchedulingLocations } from "./locations";
import { getTimeOffReason, getTimeOffString } from "./texts";

test.each([
  [9, 17, "8 hours off"],
  [9, 10, "1 hour off"],
  [9, 10.5, "1.5 hours off"],
  [0, 24, "1 day off"],
  [0, 36, "1 day 12 hours off"],
  [0, 49, "2 days 1 hour off"],
  [9, 9, "0 hours off"],
  [17, 9, ""],
])("from hour %d to %d it is '%s'", (from, to, text) => {
  expect(getTimeOffString(atHour(from), atHour(to))).toBe(text);
});

test("the last second of an hour counts as all of it", () => {
  expect(getTimeOffString(atHour(0), atHour(48) - 1)).toBe("2 days off");
  expect(getTimeOffString(atHour(0), atHour(24) - 2)).toBe("24 hours off");
});

test("reasons stand with the names of those who gave them", () => {
  const submitter = { submitter: { firstName: "Ana" }, submitterReason: "Travel" };
  expect(getTimeOffReason({ ...submitter, approver: { firstName: "" }, approverReason: "Have fun" })).toBe(
    "Ana: Travel\nManager: Have fun",
  );
  expect(getTimeOffReason({ ...submitter, submitter: null, approver: null, approverReason: "No" })).toBe("");
});

const [harbor, mill] = ["7", "9"].map((id) => ({ id: toGlobalId("Location", id), name: id }));

test("a refusal tells how each location stands", () => {
  const refuse = (text: string) => formatMultiLocationStatuses(text, [harbor!, mill!]);
  const codes = { ERROR_TIMEOFF_BLOCKED_DATE: ["7", "12"], ERROR_TIMEOFF_NOT_ALLOWED: null };
  expect(refuse(`No. errorMap:${JSON.stringify(codes)}`)).toEqual([
    { location: harbor, errorCodes: ["ERROR_TIMEOFF_BLOCKED_DATE"] },
    { location: mill, errorCodes: null },
  ]);
  expect(refuse("No.")).toEqual([]);
  expect(refuse("No. errorMap:{")).toEqual([]);
});

test("a request is changed at its own locations and others, and withdrawn at its own", () => {
  const source = { locations: [harbor!], userSchedulingLocations: [mill!, { ...harbor!, name: "Harbor" }] };
  const offer = (isEditMode: boolean, isDeleteMode: boolean) =>
    getSchedulingLocations({ ...source, isEditMode, isDeleteMode }).map(({ name }) => name);
  expect(offer(true, false)).toEqual(["Harbor", "9"]);
  expect(offer(false, true)).toEqual(["7"]);
  expect(offer(false, false)).toEqual(["9", "Harbor"]);
});
