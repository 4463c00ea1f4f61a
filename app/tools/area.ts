/*
 * Describes the tools area to the rest of the app: its path, title, state and background task. The
 * screen and the task are imported on demand, whereas the weather reducer is loaded with this
 * module.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { TOOLS_ROOT } from "../router/paths";
import { selectShouldShowTools } from "../state/settings/selectors";
import { weatherReducer } from "./state/weather";

export const tools: ScreenArea = {
  name: "tools",
  path: TOOLS_ROOT,
  component: lazyScreen(() => import("./screens/Tools")),
  // A function, so the text is translated when it is asked for and not when the module loads.
  title: () => t("Tools"),
  icon: "toolbox-outline",
  isOffered: selectShouldShowTools,
  slices: { weather: weatherReducer },
  tasks: async () => ({ weather: (await import("./tasks/followWeather")).followWeather }),
};
