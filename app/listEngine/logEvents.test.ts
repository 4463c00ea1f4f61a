/*
 * Runs one timed event on a driven clock and reads the entries back, to show that stray or
 * repeated calls add none.
 */
import { expect, test } from "vitest";
import { recentEntries } from "../core/logging";
import { driveClock } from "../testing/clock";
import { TimedEventLogger } from "./logEvents";

const time = driveClock(1000);

test("an event that takes its time has one start and one end", () => {
  const { start, end } = new TimedEventLogger("opened", "closed");
  // Nothing was started yet, so this must leave no entry.
  end();
  start({ probe: 1 });
  start({ probe: 2 });
  time.set(3000);
  end();
  end();
  const logged = recentEntries().map(({ signature, fields }) => [signature, fields]);
  expect(logged).toEqual([
    ["opened", { probe: 1 }],
    ["closed", { "%dt": 2000 }],
  ]);
  // The cast gets a number past the type checker to reach the runtime check.
  expect(() => new TimedEventLogger("opened", 5 as never)).toThrow("End Signature must be a valid string");
});
