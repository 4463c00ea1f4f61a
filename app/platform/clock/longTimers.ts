import type { Clock, TimerHandle } from "./types";

const LONGEST = 60_000;
const PREFIX = "_lt_";

/** `whenIdle` runs its callback once the device has nothing more urgent to do. */
type Timers = Pick<Clock, "now" | "setTimeout" | "clearTimeout"> & {
  readonly whenIdle: (callback: () => void) => void;
  readonly onFailure: (error: unknown) => void;
};

/** Android keeps the processor awake for a long timer, so that one goes in steps of a minute. */
export const createLongTimers = ({
  now,
  setTimeout,
  clearTimeout,
  whenIdle,
  onFailure,
}: Timers): Pick<Clock, "setTimeout" | "clearTimeout"> => {
  const steps = new Map<string, TimerHandle>();
  let made = 0;

  const finish = (id: string, callback: () => void): void => {
    // It may have been cleared in the meantime.
    if (!steps.delete(id)) return;
    try {
      callback();
    } catch (error) {
      onFailure(error);
    }
  };

  const step = (id: string, callback: () => void, deadline: number): void => {
    const start = now();
    const remaining = deadline - start;
    if (remaining <= 1) whenIdle(() => finish(id, callback));
    else {
      const delay = Math.min(remaining, LONGEST);
      // A clock that was set back in the meantime must not make the wait longer.
      const next = () => step(id, callback, Math.min(deadline, now() + remaining - delay));
      steps.set(id, setTimeout(next, delay));
    }
  };

  return {
    setTimeout(callback, delay) {
      if (!(delay > LONGEST)) return setTimeout(callback, delay);
      made += 1;
      const id = `${PREFIX}${made}`;
      step(id, callback, now() + delay);
      return id;
    },
    clearTimeout(handle) {
      if (typeof handle !== "string" || !handle.startsWith(PREFIX)) return clearTimeout(handle);
      clearTimeout(steps.get(handle));
      steps.delete(handle);
    },
  };
};
