import { afterAll, beforeAll, beforeEach, onTestFinished } from "vitest";
import { createFakeClock, type FakeClock } from "../platform/clock/fake";
import { systemClock } from "../platform/clock/system";
import { traffic } from "../platform/traffic";

/** When all tests take place: a Wednesday in March, where the machine stands. */
export const MORNING = new Date(2026, 2, 11, 9, 30).getTime();

/** What runs the application's timers, and says what time it is. */
type Time = Pick<FakeClock, "now" | "set" | "advance" | "until" | "pending">;

const giveTurn = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.addEventListener("message", () => {
      port1.close();
      resolve();
    });
    port1.start();
    port2.postMessage(null);
  });

/**
 * A browser can say when nothing else is waiting. React draws in several turns, more of them on a slow machine, and only then
 * sets the timers of what it has drawn.
 */
const giveAllTurns = () =>
  "scheduler" in globalThis ? scheduler.postTask(() => {}, { priority: "background" }) : giveTurn();

/** Whoever waits for a message, a promise or a frame has had a turn, and what was sent to a printer has arrived. */
const settle = async () => {
  do await giveAllTurns();
  while (traffic.isFlowing());
};

const takeOver = (start: number): Time => {
  const time = createFakeClock(start, settle);
  Object.assign(systemClock, time);
  return time;
};

/**
 * The clock of the application and its local server, for the tests of one file. It stands at `start` when a test begins,
 * and moves only when the test says so.
 */
export const driveClock = (start = MORNING): Time => {
  const real = { ...systemClock };
  let time: Time;
  const begin = () => void (time = takeOver(start));
  beforeAll(begin);
  beforeEach(begin);
  afterAll(() => void Object.assign(systemClock, real));
  return {
    now: () => time.now(),
    set: (milliseconds) => time.set(milliseconds),
    advance: (milliseconds) => time.advance(milliseconds),
    until: (work) => time.until(work),
    get pending() {
      return time.pending;
    },
  };
};

/** The same from here to the end of the running test. */
export const stopClock = (start = MORNING): Time => {
  const real = { ...systemClock };
  onTestFinished(() => void Object.assign(systemClock, real));
  return takeOver(start);
};

/** Without a driven clock time passes as it does outside, but on the same day whatever the machine's calendar says. */
export const moveToMorning = (): void => {
  const real = { ...systemClock };
  const ahead = MORNING - real.now();
  Object.assign(systemClock, { now: () => real.now() + ahead });
};
