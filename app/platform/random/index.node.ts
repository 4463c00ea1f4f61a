import { randomBytes } from "node:crypto";
import { createChance } from "./chance";
import type { Random } from "./types";

export type * from "./types";

const secure: Random = { bytes: (count) => new Uint8Array(randomBytes(count)) };
let current = secure;

export const random: Random = { bytes: (count) => current.bytes(count) };

export const testRandom = {
  /** The same seed gives the same bytes, so that a failing run can be replayed. */
  seed(seed: number): void {
    const { below } = createChance(seed);
    current = { bytes: (count) => Uint8Array.from({ length: count }, () => below(256)) };
  },
  release(): void {
    current = secure;
  },
};
