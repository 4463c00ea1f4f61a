// Used by the screens of all areas, so it imports none of them.
export { createHistory, type History, type Location, NO_WAY_BACK } from "./history";
export { forgetFailedScreens, type LazyScreen, lazyScreen } from "./lazyScreen";
export { findRoute, matchPath } from "./matchPath";
export {
  AtLocation,
  PreloadContext,
  Redirect,
  type RouteEntry,
  Router,
  Routes,
  useHistory,
  useIsStillHere,
  useLocation,
  useMatch,
  useParams,
  usePathIfKnown,
  useWayBack,
  WithHistory,
} from "./Router";
export { createScreens, endWaiting, type Waiting } from "./screens";
export {
  createUnsaved,
  isAnythingUnsaved,
  mayLoseAll,
  offerSignOut,
  type Unsaved,
  UnsavedContext,
  useLeaving,
} from "./unsaved";
export { selectRouteLocation, startAt } from "./state";
