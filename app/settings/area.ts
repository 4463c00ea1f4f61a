/*
 * Registers the settings screen and its save task under one path; both are imported on demand, and
 * the title is translated when asked for.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { SETTINGS_ROOT } from "../router/paths";

export const settings: ScreenArea = {
  name: "settings",
  path: SETTINGS_ROOT,
  component: lazyScreen(() => import("./screens/Settings")),
  title: () => t("Settings"),
  icon: "cog-outline",
  tasks: async () => ({ saveSettings: (await import("./tasks/saveSettings")).settingsRoot }),
};
