import type { Area } from "../components/Area";

export const printing: Area = {
  name: "printing",
  tasks: async () => (await import("./tasks/printers")).printingTasks,
};
