import type { Area } from "../components/Area";

export const device: Area = {
  name: "device",
  tasks: async () => ({ resources: (await import("./tasks/resources")).resourcesRoot }),
  deviceTasks: async () => (await import("./tasks/rootTask")).deviceTasks,
};
