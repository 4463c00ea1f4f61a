import { useMemo } from "react";
import { useStore } from "react-redux";
import type { State } from "../../core/store/state";
import { type Location, useHistory, useLocation } from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { EXTERNAL_ROOT_PATH } from "../paths";
import { getEntry, getScreenKey } from "./entries";
import { createMoves, type Moves } from "./moves";

interface AnimatedRouter extends Moves {
  /** The location of this screen, also while another one covers it. Its path is one of `SCHEDULING_ROUTES`. */
  readonly location: Location;
}

/** Leads from one screen of the schedule to another, over the application's own history. */
export const useAnimatedRouter = (): AnimatedRouter => {
  const history = useHistory();
  const location = useLocation();
  const store = useStore<State>();
  const screenKey = getScreenKey(location);
  const moves = useMemo(
    () => createMoves(history, screenKey, () => selectAuthedPersonId(store.getState())),
    [history, screenKey, store],
  );
  return useMemo(() => {
    const pathname = location.pathname.slice(EXTERNAL_ROOT_PATH.length);
    return { ...moves, location: { ...location, pathname, state: getEntry(location).state } };
  }, [moves, location]);
};
