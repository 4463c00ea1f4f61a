import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { PEOPLE_ROOT } from "../router/paths";

export const team: ScreenArea = {
  name: "team",
  path: PEOPLE_ROOT,
  component: lazyScreen(() => import("./screens/People")),
  title: () => t("People"),
  icon: "account-group",
};
