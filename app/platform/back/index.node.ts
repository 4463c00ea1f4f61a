import type { Back } from "./types";

export type * from "./types";

let position = 0;
const listeners = new Set<(position: number) => void>();

/** Node has no such button; a test presses this one. */
export const pressBack = (): void => {
  if (position > 0) for (const listener of listeners) listener(position - 1);
};

export const back: Back = {
  moveTo(next) {
    position = next;
  },
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
