import type { MutationResolver } from "./mutation";
import { deviceMutations } from "./devices";
import { labelMutations } from "./labels";
import { listItemMutations } from "./listItems";
import { listMutations } from "./lists";
import { peopleMutations } from "./people";
import { printerMutations } from "./printers";
import { sensorHubMutations } from "./sensorHubs";
import { workOrderMutations } from "./workOrders";

/** The mutations that the device carries out. An area adds its own with one line. */
export const mutations: Readonly<Record<string, MutationResolver>> = {
  ...peopleMutations,
  ...listMutations,
  ...listItemMutations,
  ...deviceMutations,
  ...labelMutations,
  ...printerMutations,
  ...sensorHubMutations,
  ...workOrderMutations,
};
