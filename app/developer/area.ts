import type { ScreenArea } from "../components/Area";
import { lazyScreen } from "../router";
import { DEVELOPER_ROOT } from "../router/paths";
import { selectIsKevraAdmin } from "../state/auth/personAuth";

/**
 * Opened through the menu's logo. Somebody who is signed out inside is led away, since the area is offered only with
 * their rights.
 */
export const developer: ScreenArea = {
  name: "developer",
  path: DEVELOPER_ROOT,
  component: lazyScreen(() => import("./screens/Developer")),
  title: () => "Developer Tools",
  icon: "xml",
  isOffered: selectIsKevraAdmin,
  showInMenu: false,
  tasks: async () => ({ developer: (await import("./tasks/developer")).developer }),
};
