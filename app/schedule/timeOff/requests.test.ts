import { expect, test, vi } from "vitest";
import { lightTheme } from "../../components/theme/theme";
import { driveClock } from "../../testing/clock";
import { atHour } from "../../testing/shifts";
import { formatRawAvailabilitiesData, getReadableTimeOffStatus, onRequestCardPress } from "./requests";
import { getTimeOffTimeFrame } from "./span";

driveClock();

const { green500, red500, primary } = lightTheme.colors;
const request = (fields: object) => ({
  id: "request",
  type: "TIMEOFF",
  startTimestamp: atHour(24),
  endTimestamp: atHour(48) - 1,
  ...fields,
});

test("a request shows how it stands, and other availability is left out", () => {
  const decided = [null, true, false].map((isApproved) => request({ isApproved, reason: "Wedding" }));
  const formatted = formatRawAvailabilitiesData([...decided, request({ type: "PREFERRED" })], lightTheme);
  expect(formatted.map(({ cardColor, iconName }) => [cardColor, iconName])).toEqual([
    [primary, "clock"],
    [green500, "thumb-up"],
    [red500, "thumb-down-outline"],
  ]);
  expect(formatted[0]).toMatchObject({
    scheduleAvailabilityId: "request",
    submitterReason: "Wedding",
    locations: [],
    isFinished: false,
    isSingleDay: true,
  });
  expect(["APPROVED", "DENIED", "CANCELED"].map(getReadableTimeOffStatus)).toEqual([
    "Approved",
    "Request denied",
    "Pending review...",
  ]);
});

test("a request is over once its end has passed", () => {
  const ends = [atHour(48), atHour(12), atHour(9), atHour(0)];
  const requests = formatRawAvailabilitiesData(
    ends.map((endTimestamp) => request({ startTimestamp: atHour(-24), endTimestamp })),
    lightTheme,
  );
  expect(requests.map(({ isFinished }) => isFinished)).toEqual([false, false, true, true]);
});

test("a press opens the request, for the person a manager acts for", () => {
  const [timeOffRequest] = formatRawAvailabilitiesData([request({ id: "id=" })], lightTheme);
  const push = vi.fn();
  onRequestCardPress({ push, timeOffRequest: timeOffRequest! });
  onRequestCardPress({ push, timeOffRequest: timeOffRequest!, proxyModeForPersonId: "ana" });
  const times = `endTimestamp=${atHour(48) - 1}`;
  const rest = `startTimestamp=${atHour(24)}&tradeRequestId=id%3D`;
  expect(push.mock.calls).toEqual([
    [`/timeOffRequest?${times}&${rest}`, { timeOffRequest }],
    [`/timeOffRequest?${times}&proxyModeForPersonId=ana&${rest}`, { timeOffRequest }],
  ]);
});

test.each([
  [24, 48 - 1 / 3600, "Thu, Mar 12, all day"],
  [24, 48, "Thu, Mar 12, all day"],
  [33, 37, "Thu, Mar 12, 9:00 AM – 1:00 PM"],
  [24, 96, "Thu, Mar 12 – Sat, Mar 14"],
  [33, 61, "Thu, Mar 12, 9:00 AM – Fri, Mar 13, 1:00 PM"],
])("from hour %d to hour %d reads %s", (start, end, text) => {
  expect(getTimeOffTimeFrame({ startTimestamp: atHour(start), endTimestamp: atHour(end) })).toBe(text);
});
