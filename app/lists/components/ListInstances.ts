import { lazyScreen } from "../../router";

/** A column of lists by what the route asks for, and the open one beside it. Processes are lists, too. */
export const ListInstances = lazyScreen(async () => ({
  default: (await import("../screens/overview/ListInstancesContainer")).ListInstancesContainer,
}));
