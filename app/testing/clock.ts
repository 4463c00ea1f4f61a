import { afterAll, beforeAll, beforeEach, onTestFinished } from "vitest";
import { createFakeClock, type FakeClock } from "../platform/clock/fake";
import { systemClock } from "../platform/clock/system";
import { traffic } from "../platform/traffic";

/** The time at which all tests take place: a Wednesday in March, in the machine's time zone. */
export const MORNING = new Date(2026, 2, 11, 9, 30).getTime();

/** The functions with which a test drives the clock. */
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
 * Waits until all other work is done, which a browser can tell. React draws in several turns, more on a slow machine,
 * and sets its timers only after that.
 */
const giveAllTurns = () =>
  "scheduler" in globalThis ? scheduler.postTask(() => {}, { priority: "background" }) : giveTurn();

/** Waits until messages, promises and frames have been handled, and everything sent to a printer has arrived. */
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
 * Drives the clock of the application and its local server in all tests of a file. It is at `start` when a test begins,
 * and only moves when the test moves it.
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

/** Drives the clock from this call to the end of the running test. */
export const stopClock = (start = MORNING): Time => {
  const real = { ...systemClock };
  onTestFinished(() => void Object.assign(systemClock, real));
  return takeOver(start);
};

/**
 * Moves the clock to the day of the tests, whatever the machine's date. From there on time passes as usual. It stands still
 * once all tests of a file have ended, for what they have left running.
 */
export const moveToMorning = (): void => {
  const real = { ...systemClock };
  const ahead = MORNING - real.now();
  let isOver = false;
  afterAll(() => void (isOver = true));
  const untilOver = (work: () => void) => () => {
    if (!isOver) work();
  };
  Object.assign(systemClock, {
    now: () => real.now() + ahead,
    setTimeout: (work: () => void, delay: number) => real.setTimeout(untilOver(work), delay),
    setInterval: (work: () => void, delay: number) => real.setInterval(untilOver(work), delay),
  });
};
