import type { ScreenArea } from "../components/Area";
import { t } from "../core/translator";
import { lazyScreen } from "../router";
import { LOGBOOK_ROOT } from "../router/paths";
import { announcementsReducer } from "./state/announcements";
import { logbookReducer } from "./state/logbook";

export const logbook: ScreenArea = {
  name: "logbook",
  path: LOGBOOK_ROOT,
  component: lazyScreen(() => import("./screens/Logbook")),
  title: () => t("Logbook"),
  icon: "note-text-outline",
  badge: lazyScreen(async () => ({ default: (await import("./notes/FlaggedNotesBadge")).Badge })),
  slices: { announcements: announcementsReducer, logbook: logbookReducer },
  tasks: async () => ({ dateRange: (await import("./tasks/keepRangeCurrent")).keepLogbookRangeCurrent }),
};
