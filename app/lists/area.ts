/*
 * Describes the lists area to the app while its screens, tasks and commands stay unloaded, as each
 * import runs only when its function is called.
 */
import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { LISTS_ROOT } from "../router/paths";
import { selectHasAccessToLists } from "../state/settings/selectors";

export const lists: ScreenArea = {
  name: "lists",
  path: LISTS_ROOT,
  component: lazyScreen(() => import("./screens/Lists")),
  // A function, so that the text is translated when it is asked for.
  title: () => t("Lists"),
  icon: "clipboard-check-outline",
  isOffered: selectHasAccessToLists,
  tasks: async () => (await import("./tasks/rootTask")).listsTasks,
  commands: async () => (await import("./commands")).onCommand,
};
