import type { StoreModule } from "../../core/store/dynamicStore";
import { listsReducer } from "./lists";
import { rootListsSaga } from "./listSagas";

export * from "./actions";
export {
  type ListsState,
  selectCanManageList,
  selectIsAssignmentLocked,
  selectIsLockModalOpen,
  selectIsManualEntryConfirmed,
  selectItemUuid,
  selectDisplayListInstanceIds,
  selectIsSweptToggleOn,
  selectListSortOrder,
  selectPersonToAssign,
  selectPreviousAssignmentPerson,
  selectSelectedResultId,
  selectStateRevertedTimestamp,
} from "./lists";

/** Loaded by every area that shows lists. */
export const ListsModule: StoreModule = {
  id: "lists-module",
  reducerMap: { lists: listsReducer },
  sagas: [rootListsSaga],
};
