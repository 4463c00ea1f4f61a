import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { SENSORS_ROOT } from "../router/paths";

export const sensors: ScreenArea = {
  name: "sensors",
  path: SENSORS_ROOT,
  component: lazyScreen(() => import("./screens/Sensors")),
  title: () => t("Sensors"),
  icon: "access-point",
  badge: lazyScreen(async () => ({ default: (await import("./components/AlertsBadge")).AlertsBadge })),
};
