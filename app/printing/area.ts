/*
 * Adds printing to the application: its reducer at once, its tasks loaded when asked for.
 */
import type { Area } from "../components/Area";
import { printerQueueReducer } from "./state/printerQueue";

export const printing: Area = {
  name: "printing",
  slices: { printerQueue: printerQueueReducer },
  tasks: async () => (await import("./tasks/rootTask")).printingTasks,
};
