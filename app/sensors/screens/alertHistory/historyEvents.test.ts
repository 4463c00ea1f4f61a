/*
 * Checks how alerts are grouped by day, how their times are worded and how their device is
 * identified. The expected texts depend on the driven clock, on which today is March 11, 2026.
 */
import { expect, test } from "vitest";
import { driveClock } from "../../../testing/clock";
import { atHour } from "../../../testing/shifts";
import { getDeviceInfo, getTimeText, groupByDay } from "./historyEvents";

driveClock();

const sensorDevice = { id: "s", name: "Freezer", userReadableId: "00A1", simulation: null };
const gateway = { id: "g", name: "Cellar", macAddress: null, loRaNodeId: "lora 7" };
const began = (hour: number, endTimestamp: number | null = null) => ({
  startTimestamp: atHour(hour),
  endTimestamp,
  sensorDevice,
  sensorHub: null,
});

test("alerts stand below the day on which they began", () => {
  // Hours count from today's midnight, so -2 is 10 PM on the day before.
  const [late, early, yesterday] = [began(9), began(1, atHour(2)), began(-2, atHour(3))];
  // An alert with neither sensor nor gateway must vanish from the groups.
  const ofNobody = { ...began(0), sensorDevice: null };
  expect(groupByDay([late, ofNobody, yesterday, early])).toEqual([
    { title: "Today", data: [late, early] },
    { title: "Mar 10, 2026", data: [yesterday] },
  ]);
  // The last alert began on March 10 and ended on March 11, so its end carries a date.
  expect([late, early, yesterday].map(getTimeText)).toEqual([
    "Since 9:00 AM",
    "Resolved 2:00 AM",
    "Resolved Mar 11, 3:00 AM",
  ]);
});

test.each([
  [{ sensorDevice, sensorHub: null }, "Sensor", "ID", "00A1"],
  [{ sensorDevice: null, sensorHub: gateway }, "Gateway", "Lora Node ID", "lora 7"],
  [{ sensorDevice: null, sensorHub: { ...gateway, macAddress: "AA:BB" } }, "Gateway", "Mac Address", "AA:BB"],
])("%j is known by what stands on it", (event, deviceType, idLabel, deviceId) => {
  expect(getDeviceInfo(event)).toMatchObject({ deviceType, idLabel, deviceId });
});
