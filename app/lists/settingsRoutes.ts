/*
 * Maps the list settings paths to their screens. Each screen goes to `lazyScreen` as a function
 * that imports it, so this table itself pulls in no screen module. The other three paths all begin
 * with `LISTS_PATH`, which makes the order of the entries matter.
 */
import { lazyScreen, type RouteEntry } from "../router";
import {
  LISTS_ALERTS_PATH,
  LISTS_DISPLAY_OPTIONS_PATH,
  LISTS_PATH,
  LISTS_TEMPLATES_PATH,
} from "./settingsPaths";

const ListAlerts = lazyScreen(() => import("./screens/settings/ListAlerts"));
const ListDisplayOptions = lazyScreen(() => import("./screens/settings/ListDisplayOptions"));
const ListsMenu = lazyScreen(() => import("./screens/settings/ListsMenu"));
const ListTemplatesRouter = lazyScreen(() => import("./screens/settings/ListTemplatesRouter"));

/** The settings for lists. The first matching path is shown, so the menu comes last. */
export const listsSettingsRoutes: readonly RouteEntry[] = [
  { path: LISTS_TEMPLATES_PATH, component: ListTemplatesRouter },
  { path: LISTS_ALERTS_PATH, component: ListAlerts },
  { path: LISTS_DISPLAY_OPTIONS_PATH, component: ListDisplayOptions },
  { path: LISTS_PATH, component: ListsMenu },
];
