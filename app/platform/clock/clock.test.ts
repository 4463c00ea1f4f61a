import { afterEach, expect, test } from "vitest";
import { clock, testClock } from ".";

afterEach(() => testClock.release());

test("time passes only as far as it is told, timers run in order and see their own time", async () => {
  const time = testClock.takeOver(1_000);
  const seen: string[] = [];
  const note = (name: string) => () => seen.push(`${name}@${clock.now()}`);
  clock.setTimeout(note("late"), 50);
  const interval = clock.setInterval(note("every"), 20);
  clock.clearTimeout(clock.setTimeout(note("never"), 10));
  clock.setTimeout(() => void Promise.resolve().then(() => clock.setTimeout(note("chained"), 5)), 30);

  await time.advance(45);
  time.set(900_000);
  expect(clock.now()).toBe(900_000);
  await time.advance(5);
  clock.clearInterval(interval);
  await time.advance(1_000);

  expect(seen).toEqual(["every@1020", "chained@1035", "every@1040", "late@900005"]);
  expect(time.pending).toBe(0);
});
