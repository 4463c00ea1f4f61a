/*
 * Registers the work orders as an area of the app, offered only while their feature toggle is on.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { WORK_ORDERS_ROOT } from "../router/paths";
import { selectFeatureToggleEnabled } from "../state/featureToggles";

export const workOrders: ScreenArea = {
  name: "workOrders",
  path: WORK_ORDERS_ROOT,
  component: lazyScreen(() => import("./screens/WorkOrders")),
  // A function, so that the title is translated when it is needed.
  title: () => t("Work Orders"),
  icon: "toolbox",
  isOffered: selectFeatureToggleEnabled("WORK_ORDERS"),
};
