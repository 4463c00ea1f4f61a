import { LISTS_ROOT } from "../items/navigation/paths";
import { type RouteEntry, lazyScreen } from "../router";

export const listsRoute = {
  path: LISTS_ROOT,
  component: lazyScreen(() => import("./screens/Lists")),
} satisfies RouteEntry;
