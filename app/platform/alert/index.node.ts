import type { SystemAlert } from "./types";

export type * from "./types";

const shown: string[] = [];

export const systemAlert: SystemAlert = { show: (title, text) => void shown.push(`${title}: ${text}`) };

export const testAlert = {
  /** Gives the alerts that were shown since the last call. */
  take: (): readonly string[] => shown.splice(0),
};
