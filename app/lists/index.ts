import { type RouteEntry, lazyScreen } from "../router";
import { LISTS_ROOT } from "./engine/filters/routes";

export const listsRoute = {
  path: LISTS_ROOT,
  component: lazyScreen(() => import("./screens/Lists")),
} satisfies RouteEntry;
