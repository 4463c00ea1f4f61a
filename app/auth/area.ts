import type { Area } from "../components/Area";
import { locationAccessReducer } from "./state/locationAccess";

export const auth: Area = {
  name: "auth",
  slices: { locationAccess: locationAccessReducer },
  tasks: async () => ({ followOwner: (await import("./tasks/ownerLeft")).followOwner }),
  deviceTasks: async () => (await import("./tasks/rootTask")).authTasks,
};
