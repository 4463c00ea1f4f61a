import { type RouteEntry, lazyScreen } from "../router";
import { LISTS_ROOT } from "./navigation/paths";

export const listsRoute = {
  path: LISTS_ROOT,
  component: lazyScreen(() => import("./screens/Lists")),
} satisfies RouteEntry;
