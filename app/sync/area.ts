/*
 * Describes the sync area to the application: its two reducers are handed over at once, its tasks
 * only when a loader is called.
 */
import type { Area } from "../components/Area";
import { fileDownloadReducer } from "./state/fileDownload";
import { fileUploadReducer } from "./state/fileUpload";

export const sync: Area = {
  name: "sync",
  slices: { fileDownload: fileDownloadReducer, fileUpload: fileUploadReducer },
  tasks: async () => (await import("./tasks/rootTask")).syncTasks,
  deviceTasks: async () => (await import("./tasks/fileTasks")).fileTasks,
};
