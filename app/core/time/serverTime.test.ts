import { afterEach, expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { compareClock, getTime } from "./serverTime";

const NOON = Date.parse("2026-03-11T12:00:00Z");
const WEEK = 7 * 86_400_000;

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
