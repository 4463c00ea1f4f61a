import type { MutationResolver } from "./mutation";
import { listItemMutations } from "./listItems";
import { listMutations } from "./lists";
import { peopleMutations } from "./people";

/** The mutations that the device carries out. An area adds its own with one line. */
export const mutations: Readonly<Record<string, MutationResolver>> = {
  ...peopleMutations,
  ...listMutations,
  ...listItemMutations,
};
