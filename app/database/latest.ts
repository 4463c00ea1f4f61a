import { nowInSeconds } from "../core/time";

// Some rows say how something stands now, such as the last value at a place. Devices that don't hear of each other may
// write several of them, or one row in two ways: the latest one counts, also when it says that nothing holds any more.

export const LATEST_FIRST = { updateTime: "DESC", active: "DESC" } as const;

/** The time of a change to such a row: later than what the device knows, also when another device's clock is ahead. */
export const timeAfter = (
  known: { readonly updateTime: number | null } | undefined,
  time = nowInSeconds(),
): number => Math.max(time, (known?.updateTime ?? 0) + 1);
