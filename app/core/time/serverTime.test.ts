import { dirname } from "node:path";
import { afterEach, expect, test, vi } from "vitest";
import * as system from "../../platform/clock/system";
import { dataFolder } from "../../platform/dataFolder.node";
import { driveClock } from "../../testing/clock";
import { compareClock, getTime } from "./serverTime";

const NOON = Date.parse("2026-03-11T12:00:00Z");
const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const WEEK = 7 * DAY;

const clock = driveClock(NOON);
afterEach(() => {
  compareClock(new Date(NOON).toUTCString(), NOON);
});

/** The server looks at its clock halfway through a request that takes so many milliseconds. */
const ask = async (duration: number, serverIsAhead: number) => {
  const asked = clock.now();
  await clock.advance(duration / 2);
  const date = new Date(clock.now() + serverIsAhead).toUTCString();
  await clock.advance(duration / 2);
  compareClock(date, asked);
  return getTime() - clock.now();
};

test("a clock that agrees with the server is left alone, however long the answer took", async () => {
  for (const duration of [0, 700, 45_000]) expect(await ask(duration, 0)).toBe(0);
});

test("a wrong clock is set right to a second, and so is one that somebody corrects", async () => {
  for (const wrong of [WEEK, -WEEK]) {
    const difference = await ask(100, -wrong);
    expect(Math.abs(difference + wrong)).toBeLessThanOrEqual(1000);
    await clock.advance(3_600_000);
    expect(getTime() - clock.now()).toBe(difference);
    compareClock("soon", clock.now());
    expect(getTime() - clock.now()).toBe(difference);
  }
  expect(await ask(100, 0)).toBe(0);
});

test.each([300, -300, WEEK])(
  "a clock that is wrong by %i ms is set right in one direction",
  async (wrong) => {
    const corrections: number[] = [];
    for (let answers = 0; answers < 20; answers += 1) {
      await clock.advance(370);
      corrections.push(await ask(40, -wrong));
    }
    const steps = corrections
      .slice(1)
      .map((correction, at) => Math.sign(correction - (corrections[at] ?? 0)));
    expect(new Set(steps.filter(Boolean)).size).toBeLessThanOrEqual(1);
  },
);

/** Gives how far the application's time is ahead of the device's clock then. */
const restart = async () => {
  const folder = dirname(dataFolder("keyValue"));
  vi.resetModules();
  vi.doMock("../../platform/clock/system", () => system);
  (await import("../../platform/dataFolder.node")).setDataFolder(folder);
  const restarted = await import("./serverTime");
  await restarted.recallCorrection();
  return restarted.getTime() - clock.now();
};

test.each([
  ["two days ahead", 2 * DAY, 14 * HOUR],
  ["two days ahead, and was off for three", 2 * DAY, 3 * DAY],
  ["two days behind", -2 * DAY, 14 * HOUR],
  ["three hours behind, and was off for a night", -3 * HOUR, 10 * HOUR],
])("a device whose clock is %s knows so without a network", async (_, ahead, off) => {
  const difference = await ask(0, -ahead);
  expect(Math.abs(difference + ahead)).toBeLessThanOrEqual(1000);
  await clock.advance(off);
  expect(await restart()).toBe(difference);
});

test.each([
  [2 * DAY, HOUR / 12],
  [2 * DAY, 40 * HOUR],
  [-2 * DAY, HOUR / 12],
])("a clock that was wrong by %i ms and is set right %i ms later is believed", async (ahead, later) => {
  await ask(0, -ahead);
  await clock.advance(later);
  clock.set(clock.now() - ahead);
  expect(getTime()).toBe(clock.now());
  expect(await restart()).toBe(0);
});
