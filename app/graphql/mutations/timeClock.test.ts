import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { FILE_TYPES } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { connectStore } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import { syncManual } from "../../state/syncInfo";
import { driveClock } from "../../testing/clock";
import { LOCATION_ID } from "../../testing/location.node";
import { locationWith } from "../../testing/locationWith.node";

const ANA = "a".repeat(32);
const BOSS = "b".repeat(32);
const SHIFT = "5".repeat(32);
const HOUR = 3600;
/** Midnight, UTC. */
const DAY = 20_000 * 24 * HOUR;

const { mutate, query, rows, marks } = locationWith({
  Person: [
    { id: ANA, firstName: "Ana" },
    { id: BOSS, firstName: "Boss" },
  ],
  CompanyGlobalSettings: [{ id: "s", punchWindow: 900 }],
  ScheduleShift: [
    { id: SHIFT, parentId: SHIFT, personId: ANA, startTime: DAY + 9 * HOUR, endTime: DAY + 17 * HOUR },
  ],
});

const dispatch = vi.fn();
driveClock((DAY + 18 * HOUR) * 1000);
beforeAll(() => {
  connectStore({ getState: () => ({}), dispatch, onAction: () => () => {} });
});
beforeEach(async () => {
  await files.write("captured/face.jpeg", "face");
  await files.write("captured/face-small.jpg", "small");
});
afterEach(async () => {
  await dbManager.runWriteQuery([
    ["DELETE FROM ClockPunch"],
    ["DELETE FROM ShiftActivity"],
    ["DELETE FROM File"],
  ]);
  await marks();
  dispatch.mockClear();
  vi.restoreAllMocks();
});

const photo = { photoPath: "file://captured/face.jpeg", thumbnailPath: "captured/face-small.jpg" };
const personId = toGlobalId("Person", ANA);

async function clockIn(clockInTimestamp: number, more: object = {}) {
  const selection = "clockPunch { id clockInTimestamp manualInNote inPhoto { id name } }";
  const { clockPunch } = await mutate(
    `clockIn { ${selection} }`,
    { personId, clockInTimestamp, ...more },
    BOSS,
  );
  return clockPunch as { id: string; inPhoto: { id: string; name: string } | null };
}

test("a punch with a photo is stored with its files and sent at once", async () => {
  const punch = await clockIn(DAY + 9 * HOUR, { ...photo, lateInFlag: true, manualInNote: "" });
  const [small, large] = await rows("SELECT * FROM File ORDER BY isThumb DESC");
  const [stored] = await rows("SELECT * FROM ClockPunch");
  expect(punch).toEqual({
    id: toGlobalId("ClockPunch", String(stored?.id)),
    clockInTimestamp: DAY + 9 * HOUR,
    manualInNote: "",
    inPhoto: { id: toGlobalId("CompanyFile", String(large?.id)), name: `${String(large?.id)}.jpeg` },
  });
  expect(stored).toMatchObject({
    parentId: stored?.id,
    personId: ANA,
    inPhotoId: large?.id,
    manualIn: 0,
    lateInFlag: 1,
    earlyInFlag: 0,
    clockOut: null,
    locationId: null,
    updateTime: null,
  });
  const common = {
    personId: ANA,
    locationId: LOCATION_ID,
    type: FILE_TYPES.CLOCK_PUNCH_PHOTO,
    deleteAfterUpload: 1,
  };
  expect(small).toMatchObject({ ...common, fileExtension: "jpeg", isThumb: 1, thumbId: null });
  expect(large).toMatchObject({ ...common, fileExtension: "jpeg", isThumb: 0, thumbId: small?.id });
  expect(await files.readText(getFullPath(String(large?.local), LOCATION_ID))).toBe("face");
  expect(await marks()).toEqual(["ClockPunch", "File", "File"]);
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(syncManual({ shouldSyncDown: false }));
});

test("a punch whose photo cannot be kept is not stored, and the photo stays for the next try", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  await files.remove("captured/face.jpeg");
  await expect(clockIn(DAY, photo)).rejects.toThrow();
  expect(await rows("SELECT id FROM ClockPunch")).toEqual([]);
  expect(await files.readText("captured/face-small.jpg")).toBe("small");
  expect(dispatch).not.toHaveBeenCalled();
});

test("clocking out ends the punch and replaces what was said of its shift", async () => {
  const { id } = await clockIn(DAY + 9 * HOUR, { noShiftFlag: true });
  const position = { longitude: -70.25, latitude: 43.65, geoLocationType: 1 };
  const place = (geoLocationKey: string) =>
    mutate("updateClockPunchWithGeoLocation { clockPunch { id } }", { id, geoLocationKey, ...position }, ANA);
  await place("inGeoLocationId");
  const out = { id, clockOutTimestamp: DAY + 17 * HOUR, manualOutNote: "Forgot", overMaxShift: true };
  expect(await mutate("clockOut { clockPunch { id outPhoto { name } } }", out, ANA)).toEqual({
    clockPunch: { id, outPhoto: null },
  });
  const [punch] = await rows("SELECT * FROM ClockPunch");
  expect(punch).toMatchObject({
    clockOut: DAY + 17 * HOUR,
    manualOut: 1,
    manualOutNote: "Forgot",
    overMaxShift: 1,
    noShiftFlag: 0,
    outGeoLocationId: null,
  });
  expect(
    await rows("SELECT longitude, type FROM GeoLocation WHERE id = ?", String(punch?.inGeoLocationId)),
  ).toEqual([{ longitude: -70.25, type: 1 }]);
  await expect(place("id = 1 --")).rejects.toThrow("no position");
  await expect(
    mutate("clockOut { clockPunch { id } }", { ...out, id: toGlobalId("ClockPunch", SHIFT) }, ANA),
  ).rejects.toThrow("no such punch");
});

test("a break belongs to whoever is clocked in, from its start to its end", async () => {
  const { id } = await clockIn(DAY + 9 * HOUR);
  const activity =
    "shiftActivity { id type startTimestamp endTimestamp isActive inPhoto { id } outPhoto { name } }";
  const begun = await mutate(
    `createShiftActivity { ${activity} }`,
    { clockPunchId: id, type: "BREAK", startTimestamp: DAY + 12 * HOUR },
    BOSS,
  );
  const begunActivity = begun.shiftActivity as { id: string };
  expect(begunActivity).toMatchObject({ type: "BREAK", isActive: true, endTimestamp: null, inPhoto: null });
  await mutate(
    `updateShiftActivity { ${activity} }`,
    { id: begunActivity.id, endTimestamp: DAY + 12.5 * HOUR, ...photo },
    BOSS,
  );
  expect(await rows("SELECT personId FROM File")).toEqual([{ personId: ANA }, { personId: ANA }]);
  const { clockPunches } = await query(
    "{ clockPunches { shiftActivities { id startTimestamp endTimestamp outPhoto { fileExtension } } } }",
    ANA,
  );
  expect(clockPunches).toEqual([
    {
      shiftActivities: [
        {
          id: begunActivity.id,
          startTimestamp: DAY + 12 * HOUR,
          endTimestamp: DAY + 12.5 * HOUR,
          outPhoto: { fileExtension: "jpeg" },
        },
      ],
    },
  ]);
});

test.each([
  ["a little before and after it", 8.8, 17.2, true],
  ["still open", 16, null, true],
  ["over before it begins", 3, 8, false],
  ["begun the day before", -2, 10, true],
  ["begun two days before and forgotten", -25, null, false],
  ["ended after midnight", 16, 25, true],
])("a punch %s is the shift's: %s to %s, %s", async (_, from, to, expected) => {
  const { id } = await clockIn(DAY + from * HOUR);
  if (to !== null)
    await mutate("clockOut { clockPunch { id } }", { id, clockOutTimestamp: DAY + to * HOUR }, ANA);
  const { clockPunchesForShift, none } = await query(
    `{ clockPunchesForShift(filter: { scheduleShiftId: "${toGlobalId("ScheduleShift", SHIFT)}" }) { id }
      none: clockPunchesForShift { id } }`,
  );
  expect(clockPunchesForShift).toEqual(expected ? [{ id }] : []);
  expect(none).toEqual([]);
});

test("a gateway that is taken away can be set up anew", async () => {
  const set = (name: string) =>
    mutate("configureSensorHub { sensorHub { id } }", { macAddress: "AA", name, serialNumber: "1" }, BOSS);
  const { id } = (await set("Kitchen")).sensorHub as { id: string };
  expect(await mutate("updateSensorHubName { sensorHub { name } }", { id, name: "Bar" }, BOSS)).toEqual({
    sensorHub: { name: "Bar" },
  });
  await mutate("deactivateSensorHub { sensorHub { id } }", { sensorHubId: id }, BOSS);
  await set("Cellar");
  expect(await rows("SELECT name, active, macAddress FROM SensorHub ORDER BY active")).toEqual([
    { name: "Bar", active: 0, macAddress: null },
    { name: "Cellar", active: 1, macAddress: "AA" },
  ]);
});
