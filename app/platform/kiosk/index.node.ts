import type { Kiosk } from "./types";

export type * from "./types";

let isPresent = false;

export const kiosk: Kiosk = { isPresent: async () => isPresent };

export const testKiosk = {
  set(present: boolean): void {
    isPresent = present;
  },
};
