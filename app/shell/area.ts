import type { Area } from "../components/Area";

/**
 * The tasks of the frame itself, which run while a location is shown. Those that run from the launch on are in
 * `store/rootTasks.ts`.
 */
export const shell: Area = {
  name: "shell",
  tasks: async () => (await import("./tasks/rootTask")).shellTasks,
};
