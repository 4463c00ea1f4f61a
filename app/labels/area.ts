/*
 * Describes the labels area, with its screen and its command handler behind dynamic imports.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { LABELS_ROOT } from "../router/paths";
import { selectShouldShowLabels } from "../state/settings/selectors";

export const labels: ScreenArea = {
  name: "labels",
  path: LABELS_ROOT,
  component: lazyScreen(() => import("./screens/Labels")),
  // A function, so that the text is looked up at each call and not once at load.
  title: () => t("Labels"),
  icon: "label-outline",
  isOffered: selectShouldShowLabels,
  commands: async () => (await import("../printing/cloud/onCommand")).onCommand,
};
