import type { Area } from "../components/Area";

export const settings: Area = {
  name: "settings",
  tasks: async () => (await import("./tasks/saveSettings")).settingsRoot,
};
