import type { Area } from "../components/Area";

/** What the frame itself does while a location is shown. What it does from the launch on stands in `store/rootTasks.ts`. */
export const shell: Area = {
  name: "shell",
  tasks: async () => (await import("./tasks/rootTask")).shellTasks,
};
