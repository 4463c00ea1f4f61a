import type { History, Location } from "../../router";
import { EXTERNAL_ROOT_PATH } from "../paths";

export type Side = "left" | "right" | "top" | "bottom";

/** What the schedule keeps in the history for each route that one of its screens has opened. */
export interface Entry {
  /** The person who opened the route. Its state may be for nobody else's eyes. */
  readonly personId?: string;
  /** The side from which the screen came. */
  readonly side: Side;
  /** What the screen finds in `location.state`. */
  readonly state?: unknown;
  /** The key of the route that opened the screen, if the screen has changed its path since. */
  readonly screenKey?: string;
  /** The side from which the content came, while the screen around it stayed. */
  readonly contentSide?: Side;
}

const checkIsEntry = (state: unknown): state is Entry =>
  typeof state === "object" && state !== null && "side" in state;

/** Routes that a link or the menu has opened have no entry. */
export const getEntry = ({ state }: Location): Entry =>
  checkIsEntry(state) ? state : { side: "right", state };

export const getScreenKey = (location: Location): string => getEntry(location).screenKey ?? location.key;

const checkIsInSchedule = ({ pathname }: Location): boolean =>
  `${pathname}/`.startsWith(`${EXTERNAL_ROOT_PATH}/`);

/**
 * The person's routes in the schedule that the way back leads through, with the present one as the last. Empty where
 * somebody else has opened that one.
 */
export const getOwnWay = ({ way }: History, personId: string | undefined): readonly Location[] => {
  const checkIsForeign = (location: Location) => {
    const owner = getEntry(location).personId;
    return !checkIsInSchedule(location) || (owner !== undefined && owner !== personId);
  };
  return way.slice(way.findLastIndex(checkIsForeign) + 1);
};
