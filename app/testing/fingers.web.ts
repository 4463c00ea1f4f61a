import { cdp } from "vitest/browser";

interface Touched {
  readonly id: number;
  readonly x: number;
  readonly y: number;
}

const down = new Map<number, Touched>();
let count = 0;

/** Between two movements, in milliseconds. Fingers have a time of their own, which doesn't depend on how busy the machine is. */
const MOMENT = 50;
const QUICK = 15;
let time = Date.now();

/** All fingers stay as they are for some milliseconds. */
export const stayFor = (milliseconds: number): void => void (time += milliseconds);

const send = (type: "touchStart" | "touchMove" | "touchEnd", touchPoints: Touched[]) => {
  stayFor(MOMENT);
  return cdp().send("Input.dispatchTouchEvent", { type, touchPoints, timestamp: time / 1000 });
};

/** One of several fingers that really touch the page. */
export const newFinger = () => {
  count += 1;
  const id = count;
  const put = (type: "touchStart" | "touchMove") => (x: number, y: number) => {
    // The browser takes places of its window, in which tests have a frame.
    const frame = window.frameElement?.getBoundingClientRect() ?? { x: 0, y: 0 };
    down.set(id, { id, x: frame.x + x, y: frame.y + y });
    return send(type, [...down.values()]);
  };
  return {
    touch: put("touchStart"),
    move: put("touchMove"),
    async lift() {
      const last = down.get(id);
      down.delete(id);
      // Named is who goes, unless nobody is left.
      await send("touchEnd", last && down.size > 0 ? [last] : []);
    },
    /** Moves and lifts so fast that a browser takes it for a flick. */
    async flick(x: number, y: number) {
      stayFor(QUICK - MOMENT);
      await this.move(x, y);
      stayFor(QUICK - MOMENT);
      await this.lift();
    },
  };
};
