/*
 * Bundles the reducer and the root saga of the lists for a dynamic store.
 */
import type { StoreModule } from "../../core/store/dynamicStore";
import { listsReducer } from "../../items/state/lists";
import { rootListsSaga } from "../tasks/listSagas";

export const ListsModule: StoreModule = {
  id: "lists-module",
  reducerMap: { lists: listsReducer },
  tasks: { rootListsSaga },
};
