/*
 * Describes the time clock as the area at the home path, whose tasks and first reads are imported
 * only when they are asked for.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { HOME_ROOT } from "../router/paths";

export const timeClock: ScreenArea = {
  name: "timeClock",
  path: HOME_ROOT,
  component: lazyScreen(() => import("./home/Home")),
  title: () => t("Home"),
  icon: "home-outline",
  tasks: async () => ({ signOutElsewhere: (await import("./tasks/signOutElsewhere")).signOutElsewhere }),
  readFirst: async () => (await import("./home/People")).readFirst(),
};
