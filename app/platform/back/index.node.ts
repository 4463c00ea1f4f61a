import type { Back } from "./types";

export type * from "./types";

let position = 0;
const listeners = new Set<(position: number) => boolean>();

/** Node has no Back button; a test calls this instead. */
export const pressBack = (): void => {
  const target = position - 1;
  for (const listener of listeners) listener(target);
};

export const back: Back = {
  moveTo(next) {
    position = next;
  },
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  // Nothing opens above the screens in Node.
  intercept: () => () => {},
};
