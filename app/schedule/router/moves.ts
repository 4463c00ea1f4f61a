import type { History } from "../../router";
import { EXTERNAL_ROOT_PATH, SCHEDULING_ROUTES } from "../paths";
import { type Entry, getEntry, getOwnWay, getScreenKey, type Side } from "./entries";

export const AnimationStyle = {
  /**
   * The new screen slides over the present one, which waits below it. `pushRight` and `pushDown` do so without being
   * told.
   */
  OVERLAP_SLIDE_ON: "overlapSlideOn",
  VERTICAL_SLIDE_ON: "verticalSlideOn",
  /** The present screen closes and slides away from the other. `pushLeft` and `pushUp` do so without being told. */
  OVERLAP_SLIDE_OFF: "overlapSlideOff",
  VERTICAL_SLIDE_OFF: "verticalSlideOff",
  /** Only the `SlidingContent` of the present screen moves, as with `replace`. */
  SUBTLE_SLIDE: "subtleSlide",
} as const;
export type AnimationStyle = (typeof AnimationStyle)[keyof typeof AnimationStyle];

interface Options {
  readonly animationStyle?: AnimationStyle;
  /** The other screen reads it from `location.state`. */
  readonly state?: unknown;
}

/** Takes a path of `SCHEDULING_ROUTES`, and whatever follows it. */
type Push = (path: string, options?: Options) => void;

export interface Moves {
  readonly push: (path: string, state?: unknown) => void;
  /** Changes the path of the present screen. The way back still leads out of the screen. */
  readonly replace: (path: string, state?: unknown) => void;
  readonly pushRight: Push;
  readonly pushDown: Push;
  /** Goes back to the screen of that path if it waits below, and else replaces the present one. */
  readonly pushLeft: Push;
  readonly pushUp: Push;
  /** Goes back to the screen before. From a screen that a link has opened, it leads to the dashboard. */
  readonly goBackLeft: () => void;
  readonly goBackUp: () => void;
}

/**
 * The moves of one screen. They do nothing once somebody has left that screen, so that a late answer leads nobody away.
 */
export const createMoves = (
  history: History,
  screenKey: string,
  getPersonId: () => string | undefined,
): Moves => {
  const fromHere =
    <Given extends readonly unknown[]>(move: (...given: Given) => void) =>
    (...given: Given) => {
      if (getScreenKey(history.location) === screenKey) move(...given);
    };

  const toEntry = (entry: Omit<Entry, "personId">): Entry => ({ ...entry, personId: getPersonId() });

  const open = (side: Side, path: string, state: unknown) =>
    history.push(EXTERNAL_ROOT_PATH + path, toEntry({ side, state }));

  const leadBack = (path: string, state?: unknown) => {
    const target = EXTERNAL_ROOT_PATH + path;
    const [pathname] = target.split("?");
    const below = getOwnWay(history, getPersonId()).slice(0, -1);
    const known = below.findLast((location) => location.pathname === pathname);
    if (!known) return history.replace(target, toEntry({ side: "right", state }));
    const { side } = getEntry(known);
    history.reopen(known, target, toEntry({ side, state, screenKey: getScreenKey(known) }));
  };

  const replace = (path: string, state: unknown, contentSide?: Side) => {
    const { side } = getEntry(history.location);
    history.replace(EXTERNAL_ROOT_PATH + path, toEntry({ side, state, screenKey, contentSide }));
  };

  const pushFrom = (side: Side, usualStyle: AnimationStyle): Push =>
    fromHere((path, { animationStyle = usualStyle, state } = {}) => {
      switch (animationStyle) {
        case AnimationStyle.SUBTLE_SLIDE:
          return replace(path, state, side);
        case AnimationStyle.OVERLAP_SLIDE_OFF:
        case AnimationStyle.VERTICAL_SLIDE_OFF:
          return leadBack(path, state);
        default:
          return open(side, path, state);
      }
    });

  const goBack = fromHere(() => {
    if (getOwnWay(history, getPersonId()).length > 1) history.goBack();
    else leadBack(SCHEDULING_ROUTES.DASHBOARD);
  });

  return {
    push: fromHere((path, state) => open("right", path, state)),
    replace: fromHere((path, state) => replace(path, state)),
    pushRight: pushFrom("right", AnimationStyle.OVERLAP_SLIDE_ON),
    pushDown: pushFrom("bottom", AnimationStyle.VERTICAL_SLIDE_ON),
    pushLeft: pushFrom("left", AnimationStyle.OVERLAP_SLIDE_OFF),
    pushUp: pushFrom("top", AnimationStyle.VERTICAL_SLIDE_OFF),
    goBackLeft: goBack,
    goBackUp: goBack,
  };
};
