/*
 * Registers the schedule with the app, and imports its screen and commands through functions, so
 * that neither loads with this module.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { SCHEDULE_ROOT } from "../router/paths";
import { selectShouldShowSchedulingTab } from "../state/settings/selectors";

export const schedule: ScreenArea = {
  name: "schedule",
  path: SCHEDULE_ROOT,
  component: lazyScreen(() => import("./screens/Schedule")),
  // Looked up at each call, not once at import.
  title: () => t("Schedule"),
  icon: "calendar",
  isOffered: selectShouldShowSchedulingTab,
  commands: async () => (await import("./commands")).onCommand,
};
