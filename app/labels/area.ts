import type { Area } from "../components/Area";

export const labels: Area = {
  name: "labels",
  commands: async () => (await import("../printing/cloud/onCommand")).onCommand,
};
