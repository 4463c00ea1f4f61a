import { beforeEach, expect, it, vi } from "vitest";
import { createFakeClock, type FakeClock } from "./fake";
import { createLongTimers } from "./longTimers";

let time: FakeClock;
const delays: number[] = [];
const onFailure = vi.fn();
const callback = vi.fn();
let idle: (() => void)[];
const runIdle = () => idle.splice(0).forEach((run) => run());

const create = () =>
  createLongTimers({
    now: () => time.now(),
    setTimeout: (run, delay) => {
      delays.push(delay);
      return time.setTimeout(run, delay);
    },
    clearTimeout: (handle) => time.clearTimeout(handle),
    whenIdle: (run) => void idle.push(run),
    onFailure,
  });

beforeEach(() => {
  time = createFakeClock(0, async () => {});
  delays.length = 0;
  idle = [];
  callback.mockReset();
});

it("goes in steps of a minute, and then waits for a calm moment", async () => {
  const timers = create();
  expect(timers.setTimeout(callback, 60_000)).not.toBeTypeOf("string");
  const handle = timers.setTimeout(callback, 150_000);
  expect(handle).toMatch(/^_lt_/);
  await time.advance(150_000);
  expect(delays).toEqual([60_000, 60_000, 60_000, 30_000]);
  expect(callback).toHaveBeenCalledOnce();
  runIdle();
  expect(callback).toHaveBeenCalledTimes(2);
});

it("waits no longer when the clock is set back", async () => {
  let offset = 0;
  const timers = createLongTimers({
    now: () => time.now() + offset,
    setTimeout: (run, delay) => time.setTimeout(run, delay),
    clearTimeout: (handle) => time.clearTimeout(handle),
    whenIdle: (run) => run(),
    onFailure,
  });
  timers.setTimeout(callback, 150_000);
  await time.advance(30_000);
  offset = -86_400_000;
  await time.advance(119_000);
  expect(callback).not.toHaveBeenCalled();
  await time.advance(1000);
  expect(callback).toHaveBeenCalledOnce();
});

it("can be cleared at any step, and one that fails harms no other", async () => {
  const timers = create();
  const during = timers.setTimeout(callback, 90_000);
  const atTheEnd = timers.setTimeout(callback, 61_000);
  const failure = new Error("callback");
  timers.setTimeout(() => {
    throw failure;
  }, 61_000);
  await time.advance(61_000);
  timers.clearTimeout(during);
  timers.clearTimeout(atTheEnd);
  runIdle();
  await time.advance(60_000);
  runIdle();
  expect(callback).not.toHaveBeenCalled();
  expect(onFailure).toHaveBeenCalledExactlyOnceWith(failure);
  expect(time.pending).toBe(0);
});
