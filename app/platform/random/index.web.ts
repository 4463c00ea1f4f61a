import type { Random } from "./types";

export type * from "./types";

export const random: Random = {
  bytes: (count) => crypto.getRandomValues(new Uint8Array(count)),
};
