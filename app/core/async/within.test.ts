import { runSaga } from "redux-saga";
import { call } from "typed-redux-saga";
import { expect, test } from "vitest";
import { driveClock } from "../../testing/clock";
import { pause } from "./pause";
import { within } from "./within";

const time = driveClock();

test("a step that takes too long is cancelled, and one that has ended leaves no timer", async () => {
  const done: string[] = [];
  const work = (name: string, milliseconds: number) =>
    runSaga({}, within, 1000, function* () {
      yield* call(pause, milliseconds);
      done.push(name);
      return false;
    }).toPromise();
  const results = Promise.all([work("quick", 999), work("slow", 1001)]);
  await time.advance(1000);
  expect(await results).toEqual([false, undefined]);
  expect(time.pending).toBe(0);
  await time.advance(1000);
  expect(done).toEqual(["quick"]);
});
