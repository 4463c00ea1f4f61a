/*
 * Plays one person's punches on simulated tablets under a driven clock, and checks what is left
 * once the tablets have exchanged their news. Each step sets the time, then takes a turn on a
 * named tablet, where an action is recorded against the latest punch that this tablet knows. Turns
 * marked as offline create the conflicts, and turns with an empty callback record nothing and are
 * there for the exchange. The results are read back as the latest punch or, in the first test,
 * through a query and the timecard.
 */
import { expect, test } from "vitest";
import { personIdOf } from "../../../server/demo/location";
import { toGlobalId } from "../../core/globalId";
import { fromSeconds, nowInSeconds } from "../../core/time";
import { createIntention } from "../../graphql/client/intention";
import { executeLocal } from "../../graphql/execution";
import { driveClock } from "../../testing/clock";
import { connectTablets } from "../../testing/tablets.node";
import { readLatestPunch } from "../records/readLatestPunch";
import { defaultFlags } from "../rules/flags";
import type { ClockAction } from "../rules/types";
import { getTimecard, type ReportPunch } from "../timecard/cardDays";
import { record } from "./actions";

const clock = driveClock();
/**
 * Months count from zero in `Date`, so 2 is March. The result is in milliseconds, as the driven
 * clock takes it; punches are in seconds, hence the division by 1000 wherever a time is passed to
 * `press` or expected.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 2, day, hour, minute).getTime();

/** Has no shifts in the demo. */
const ROBIN = personIdOf("Robin Keller");
/**
 * Punches are recorded under the global ID, while the query's context further down takes the plain
 * one.
 */
const personId = toGlobalId("Person", ROBIN);

/**
 * Has to run inside a tablet's turn, since it builds on the latest punch found there. `time` is in
 * seconds and falls back to the driven clock at the moment of the call, so the clock must be set
 * first. With a note the action is an entry by hand.
 */
const press = async (action: ClockAction, time = nowInSeconds(), note?: string) => {
  const latestPunch = await readLatestPunch(personId);
  const punch = { personId, latestPunch, at: time, flags: defaultFlags, photo: null, note };
  await record(createIntention().begin().commit, action, punch);
};

test("who forgot to clock out at the door says so in the kitchen next morning, and begins a new day", async () => {
  const onTablet = await connectTablets("door", "kitchen");
  clock.set(at(11, 14));
  await onTablet("door", () => press("CLOCK_IN"));
  clock.set(at(12, 7));
  await onTablet("kitchen", async () => {
    // The clock says 7:00 on the 12th, but the time entered is 22:10 the evening before. This must
    // come before the clock-in, which would otherwise find yesterday's punch still open.
    await press("CLOCK_OUT", at(11, 22, 10) / 1000, "Helped at the door");
    await press("CLOCK_IN");
  });
  await onTablet("door", async () => {});

  await onTablet("door", async () => {
    const text = `{ clockPunches { id clockInTimestamp clockOutTimestamp manualOutNote
      shiftActivities { startTimestamp endTimestamp } } }`;
    const { data } = await executeLocal({ text, variables: {}, context: { personId: ROBIN } });
    const punches = data?.clockPunches as readonly ReportPunch[];
    // With days that begin at 4:00, 22:10 still belongs to the 11th and 7:00 to the 12th, so each
    // day gets one punch.
    const company = { timezone: null, dayStartHour: 4, weekStartsOn: 1 };
    const period = { id: 1, value: "", firstDay: "2026-03-11", lastDay: "2026-03-12" };
    const { days, total } = getTimecard(punches, period, company, nowInSeconds());
    const read = (time: number | null) => time && fromSeconds(time).format("D HH:mm");
    expect(
      days.map((day) => day.punches.map(({ clockIn, clockOut }) => [read(clockIn), read(clockOut)])),
    ).toEqual([[["11 14:00", "11 22:10"]], [["12 07:00", null]]]);
    // From 14:00 to 22:10 are 29,400 seconds. The punch begun at 7:00 adds nothing, as it is still
    // 7:00.
    expect(total.totalDuration).toBe((8 * 60 + 10) * 60);
    expect(punches[0]).toMatchObject({ manualOutNote: "Helped at the door" });
  });
});

test("whoever went home in yesterday's break is gone at all tablets, also where somebody still ends it", async () => {
  const onTablet = await connectTablets("door", "kitchen");
  clock.set(at(11, 9));
  await onTablet("door", () => press("CLOCK_IN"));
  clock.set(at(11, 17));
  await onTablet("door", () => press("BREAK_IN"));
  // The kitchen has to learn of the break now, or it would have none to end when it is offline
  // next morning.
  await onTablet("kitchen", async () => {});
  clock.set(at(12, 9));
  const evening = at(11, 17) / 1000;
  // The clock-out at 17:00 also ends the break that began at 17:00, which stays as a break of no
  // length.
  const checkIsGone = async () =>
    expect(await readLatestPunch(personId)).toMatchObject({
      clockOutTimestamp: evening,
      shiftActivities: [{ startTimestamp: evening, endTimestamp: evening }],
    });
  await onTablet("door", async () => {
    await press("CLOCK_OUT", evening, "Wrong button");
    await checkIsGone();
  });
  // Ends at 9:00 on the 12th a break that the door has already closed with the clock-out. This
  // later time must not win over the evening before.
  await onTablet("kitchen", () => press("BREAK_OUT"), { isOnline: false });
  for (const tablet of ["kitchen", "door", "kitchen"]) await onTablet(tablet, async () => {});
  for (const tablet of ["door", "kitchen"]) await onTablet(tablet, checkIsGone);
});

test.each([
  ["clocks in", undefined, undefined],
  ["enters when the day began", at(11, 9, 5) / 1000, "Came at nine"],
])("whoever %s after lunch at a tablet without news is at work again", async (_name, time, note) => {
  const onTablet = await connectTablets("door", "kitchen");
  const goOn = (tablet: string, action: ClockAction) => onTablet(tablet, () => press(action));
  clock.set(at(11, 8));
  // The kitchen's last news is from 8:00, before the clock-in, so at 12:30 it knows of no open
  // punch.
  await onTablet("kitchen", async () => {});
  clock.set(at(11, 9));
  await goOn("door", "CLOCK_IN");
  clock.set(at(11, 12));
  await goOn("door", "BREAK_IN");
  clock.set(at(11, 12, 30));
  await onTablet("kitchen", () => press("CLOCK_IN", time, note), { isOnline: false });
  clock.set(at(11, 13));
  await onTablet("kitchen", async () => {});

  await onTablet("door", async () => {});
  const latest = await onTablet("door", () => readLatestPunch(personId));
  // Both rows of the table end alike: the second clock-in opens no punch of its own but ends the
  // break, at 12:30 when it was pressed, even if 9:05 was entered.
  expect(latest).toMatchObject({
    clockInTimestamp: at(11, 9) / 1000,
    clockOutTimestamp: null,
    shiftActivities: [{ startTimestamp: at(11, 12) / 1000, endTimestamp: at(11, 12, 30) / 1000 }],
  });
});

test("a forgotten break stays as it is entered, though the clock-in was entered late too", async () => {
  const onTablet = await connectTablets("door");
  const readBreaks = () => onTablet("door", async () => (await readLatestPunch(personId))?.shiftActivities);
  const enter = (action: ClockAction, hour: number, minute = 0) =>
    onTablet("door", () => press(action, at(11, hour, minute) / 1000, "Forgot it"));
  const lunch = { startTimestamp: at(11, 15) / 1000 };
  clock.set(at(11, 18, 24));
  await enter("CLOCK_IN", 13);
  // The break's start at 15:00 lies before 18:24, when the clock-in was recorded, though after the
  // 13:00 entered for it. It must not be moved for that.
  clock.set(at(11, 18, 25));
  await enter("BREAK_IN", 15);
  expect(await readBreaks()).toMatchObject([{ ...lunch, endTimestamp: null }]);
  clock.set(at(11, 18, 26));
  await enter("BREAK_OUT", 15, 30);
  expect(await readBreaks()).toMatchObject([{ ...lunch, endTimestamp: at(11, 15, 30) / 1000 }]);
});

test("whoever has ended their break at the door is at work, though the kitchen without news still shows another", async () => {
  const onTablet = await connectTablets("door", "kitchen");
  const inKitchen = (action: ClockAction) => onTablet("kitchen", () => press(action), { isOnline: false });
  clock.set(at(11, 9));
  await onTablet("door", () => press("CLOCK_IN"));
  await onTablet("kitchen", async () => {});
  clock.set(at(11, 12));
  await inKitchen("BREAK_IN");
  clock.set(at(11, 12, 5));
  // The door doesn't know of the kitchen's break from 12:00, so there are two starts for one
  // break.
  await onTablet("door", () => press("BREAK_IN"));
  clock.set(at(11, 12, 30));
  await onTablet("door", () => press("BREAK_OUT"));
  clock.set(at(11, 17));
  await inKitchen("BREAK_OUT");
  await onTablet("kitchen", async () => {});
  await onTablet("door", async () => {});
  // One break is left, with the kitchen's earlier start and the door's end; the kitchen's end at
  // 17:00 doesn't stretch it. Array lengths are compared too, so a second break would fail here.
  expect((await onTablet("door", () => readLatestPunch(personId)))?.shiftActivities).toMatchObject([
    { startTimestamp: at(11, 12) / 1000, endTimestamp: at(11, 12, 30) / 1000 },
  ]);
});
