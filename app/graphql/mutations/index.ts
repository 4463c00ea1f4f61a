import { announcementMutations } from "./announcements";
import { createPersonMutation } from "./createPerson";
import { deviceMutations } from "./devices";
import { fileMutations } from "./files";
import { labelMutations } from "./labels";
import { listItemMutations } from "./listItems";
import { listMutations } from "./lists";
import type { MutationResolver } from "./mutation";
import { noteMutations } from "./notes";
import { ownListMutations } from "./ownLists";
import { peopleMutations } from "./people";
import { placeMutations } from "./places";
import { printerMutations } from "./printers";
import { scheduleMutations } from "./schedule";
import { sensorHubMutations } from "./sensorHubs";
import { timeClockMutations } from "./timeClock";
import { workOrderMutations } from "./workOrders";

/** The mutations that the device carries out. An area adds its own with one line. */
export const mutations: Readonly<Record<string, MutationResolver>> = {
  ...deviceMutations,
  ...fileMutations,
  ...labelMutations,
  ...listItemMutations,
  ...listMutations,
  ...noteMutations,
  ...ownListMutations,
  ...announcementMutations,
  ...createPersonMutation,
  ...peopleMutations,
  ...placeMutations,
  ...printerMutations,
  ...scheduleMutations,
  ...sensorHubMutations,
  ...timeClockMutations,
  ...workOrderMutations,
};
