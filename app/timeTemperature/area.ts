/*
 * Registers the Time & Temp area with its path, icon and a screen loaded on demand.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { TIME_TEMP_ROOT } from "../router/paths";
import { selectHasAccessToLists } from "../state/settings/selectors";

export const timeTemperature: ScreenArea = {
  name: "timeTemperature",
  path: TIME_TEMP_ROOT,
  component: lazyScreen(() => import("./screens/TimeTemperature")),
  // A function, so the text is translated when it is asked for.
  title: () => t("Time & Temp"),
  icon: "sun-snowflake",
  // Processes are lists, so they need access to the lists.
  isOffered: selectHasAccessToLists,
};
