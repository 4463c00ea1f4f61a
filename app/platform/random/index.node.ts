import { randomBytes } from "node:crypto";
import type { Random } from "./types";

export type * from "./types";

const secure: Random = { bytes: (count) => new Uint8Array(randomBytes(count)) };
let current = secure;

export const random: Random = { bytes: (count) => current.bytes(count) };

/** The same seed gives the same bytes, so that a failing run can be replayed. */
function seeded(seed: number): Random {
  let state = seed >>> 0;
  const next = () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return (mixed ^ (mixed >>> 14)) >>> 24;
  };
  return { bytes: (count) => Uint8Array.from({ length: count }, next) };
}

export const testRandom = {
  seed(seed: number): void {
    current = seeded(seed);
  },
  release(): void {
    current = secure;
  },
};
