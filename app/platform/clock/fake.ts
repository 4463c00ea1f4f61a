import type { Clock } from "./types";

interface Timer {
  readonly callback: () => void;
  readonly every: number | undefined;
  due: number;
}

export interface FakeClock extends Clock {
  /** Jumps to a time without running timers, as when somebody sets the device's clock. */
  set(milliseconds: number): void;
  /** Lets time pass: runs the timers that fall due, in order, and after each what it set in motion. */
  advance(milliseconds: number): Promise<void>;
  /** Lets time pass until the work has ended, and gives what came of it. */
  until<Result>(work: Promise<Result>): Promise<Result>;
  /** How many timers wait. */
  readonly pending: number;
}

/** `settle` resolves when promises and input in flight have had their turn. */
export function createFakeClock(start: number, settle: () => Promise<void>): FakeClock {
  // Timers count the time that passed, so setting the clock moves none of them.
  let passed = 0;
  let offset = start;
  const timers = new Set<Timer>();
  const add = (callback: () => void, delay: number, every?: number) => {
    const timer: Timer = { callback, every, due: passed + Math.max(0, delay) };
    timers.add(timer);
    return timer;
  };
  const remove = (handle: unknown) => void timers.delete(handle as Timer);
  const nextBefore = (end: number) => {
    let next: Timer | undefined;
    for (const timer of timers) if (timer.due <= end && (!next || timer.due < next.due)) next = timer;
    return next;
  };

  const advance = async (milliseconds: number) => {
    const end = passed + milliseconds;
    await settle();
    for (let timer = nextBefore(end); timer; timer = nextBefore(end)) {
      passed = Math.max(passed, timer.due);
      if (timer.every === undefined) timers.delete(timer);
      else timer.due += timer.every;
      timer.callback();
      await settle();
    }
    passed = end;
  };

  return {
    now: () => offset + passed,
    setTimeout: (callback, milliseconds) => add(callback, milliseconds),
    setInterval: (callback, milliseconds) => add(callback, milliseconds, Math.max(1, milliseconds)),
    clearTimeout: remove,
    clearInterval: remove,
    set: (milliseconds) => void (offset = milliseconds - passed),
    advance,
    async until(work) {
      let isOver = false;
      const end = () => void (isOver = true);
      work.then(end, end);
      await settle();
      while (!isOver) await advance(Math.max(0, (nextBefore(Infinity)?.due ?? passed) - passed));
      return work;
    },
    get pending() {
      return timers.size;
    },
  };
}
