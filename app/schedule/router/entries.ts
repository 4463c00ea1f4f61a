import type { History, Location } from "../../router";
import { EXTERNAL_ROOT_PATH } from "../paths";

export type Side = "left" | "right" | "top" | "bottom";

/** What the schedule keeps with each route that one of its screens has opened. */
export interface Entry {
  /** Whoever opened it. Its state may be for nobody else's eyes. */
  readonly personId?: string;
  /** Where its screen came from. */
  readonly side: Side;
  /** For the screen. */
  readonly state?: unknown;
  /** The key of the route that opened the screen, where this one is shown by the same. */
  readonly screenKey?: string;
  /** Where the content came from, while the screen around it stayed. */
  readonly contentSide?: Side;
}

const checkIsEntry = (state: unknown): state is Entry =>
  typeof state === "object" && state !== null && "side" in state;

/** Links, and the menu, open a route without any of it. */
export const getEntry = ({ state }: Location): Entry =>
  checkIsEntry(state) ? state : { side: "right", state };

export const getScreenKey = (location: Location): string => getEntry(location).screenKey ?? location.key;

const checkIsInSchedule = ({ pathname }: Location): boolean =>
  `${pathname}/`.startsWith(`${EXTERNAL_ROOT_PATH}/`);

/**
 * The routes of the schedule that the way back leads through, and the present one as the last. None where that was opened
 * by somebody else.
 */
export const getOwnWay = ({ way }: History, personId: string | undefined): readonly Location[] => {
  const checkIsForeign = (location: Location) => {
    const owner = getEntry(location).personId;
    return !checkIsInSchedule(location) || (owner !== undefined && owner !== personId);
  };
  return way.slice(way.findLastIndex(checkIsForeign) + 1);
};
