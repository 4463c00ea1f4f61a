import type { ScreenArea } from "../components/Area";
import { lazyScreen } from "../router";
import { DEVELOPER_ROOT } from "../router/paths";
import { selectIsKevraAdmin } from "../state/auth/personAuth";

/** The menu's logo leads here. Whoever is signed out inside is led away, since the area is gone with their rights. */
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
