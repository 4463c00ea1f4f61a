import { afterEach, beforeEach, expect, test } from "vitest";
import { recentEntries } from "../core/logging";
import { testClock } from "../platform/clock";
import { TimedEventLogger } from "./logEvents";

let time: ReturnType<typeof testClock.takeOver>;
beforeEach(() => void (time = testClock.takeOver(1000)));
afterEach(() => testClock.release());

test("an event that takes its time has one start and one end", () => {
  const { start, end } = new TimedEventLogger("opened", "closed");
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
  expect(() => new TimedEventLogger("opened", 5 as never)).toThrow("End Signature must be a valid string");
});
