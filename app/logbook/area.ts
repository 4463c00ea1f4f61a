import type { Area } from "../components/Area";
import { announcementsReducer } from "./state/announcements";
import { logbookReducer } from "./state/logbook";

export const logbook: Area = {
  name: "logbook",
  slices: { announcements: announcementsReducer, logbook: logbookReducer },
  tasks: async () => ({ dateRange: (await import("./tasks/keepRangeCurrent")).keepLogbookRangeCurrent }),
};
