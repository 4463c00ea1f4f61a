import type { SystemAlert } from "./types";

export type * from "./types";

const shown: string[] = [];

export const systemAlert: SystemAlert = { show: (title, text) => void shown.push(`${title}: ${text}`) };

export const testAlert = {
  /** What was shown since the last time. */
  take: (): readonly string[] => shown.splice(0),
};
