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
  readFirst: async () => (await import("./home/People")).readFirst(),
};
