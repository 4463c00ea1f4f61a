import { findRoute, type Location, type RouteEntry } from "../../router";
import { getEntry, getScreenKey, type Side } from "./entries";

export interface ScheduleRoute extends RouteEntry {
  /** One screen shows all paths of this route, so that its bar stays while somebody changes tabs. */
  readonly isFrame?: boolean;
}

export interface OpenScreen {
  readonly key: string;
  readonly side: Side;
  /** The route that the screen shows now. */
  readonly location: Location;
  readonly route: ScheduleRoute | undefined;
}

/** The screens of a way, from the lowest to the one on top. */
export const getOpenScreens = (
  way: readonly Location[],
  routes: readonly ScheduleRoute[],
): readonly OpenScreen[] => {
  const screens: OpenScreen[] = [];
  for (const location of way) {
    const route = findRoute(routes, location.pathname)?.route;
    const frame = route?.isFrame && screens.at(-1)?.route === route ? screens.pop() : undefined;
    const key = route?.isFrame ? `${route.path} ${screens.length}` : getScreenKey(location);
    const { side } = frame ?? getEntry(location);
    screens.push({ key, side, location, route });
  }
  return screens;
};
