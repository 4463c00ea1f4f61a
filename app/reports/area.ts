/*
 * Describes the reports area to the application: its path, title, icon and lazily loaded screen.
 * It is offered except on employee devices.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { REPORTS_ROOT } from "../router/paths";
import { selectIsEmployeeDevice } from "../state/auth/deviceAuth";

export const reports: ScreenArea = {
  name: "reports",
  path: REPORTS_ROOT,
  component: lazyScreen(() => import("./screens/Reports")),
  title: () => t("Reports"),
  icon: "chart-bar",
  isOffered: (state) => !selectIsEmployeeDevice(state),
};
