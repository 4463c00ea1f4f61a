/*
 * Registers the library as an area of the app, with a screen that loads on demand and a selector
 * that decides whether it is offered.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { INFO_ROOT } from "../router/paths";
import { selectHasAccessToInfoLibrary } from "../state/settings/selectors";

export const library: ScreenArea = {
  name: "library",
  path: INFO_ROOT,
  component: lazyScreen(() => import("./screens/Info")),
  title: () => t("Library"),
  icon: "book-open-variant",
  isOffered: selectHasAccessToInfoLibrary,
};
