/**
 * The checklist engine: creates, counts, answers and submits lists. It reads SQL and knows no screen.
 *
 * Synchronisation calls `recountLists(listInstanceIds)` after a download, and `recountOpenLists()` at a start that
 * follows a cut-off run. Screens take what needs no database from its folders: `items` (what an item's answer, rules and
 * corrective action say), `measurement` (units and temperatures), `filters` (routes and history) and `kit`.
 */
export { ItemAssignment } from "./ItemAssignment";
export { ItemResult } from "./ItemResult";
export { ItemResultSubListInstance, ListInstance } from "./ListInstance";
export { ListTemplate } from "./ListTemplate";
export { getItemsToCreate, type ItemToCreate } from "./creation/templateTree";
export { createOwnList, type OwnList, planFollowUp } from "./creation/ownList";
export { retryList } from "./creation/retryList";
export type { CreatingBatch } from "./model";

export { type CountsByList, type ListCounts, recountLists, recountOpenLists } from "./counts/recount";
export { type CountableItem, type CountableList, getCounts } from "./counts/getCounts";
export { calcCurrentScore, calcMaxPossibleScore } from "./counts/scores";
export type { ItemCount, ItemCounts } from "./counts/categories";
export { isAuthPersonAssigned, isAuthPersonManaging, shouldDisplayScore } from "./counts/visibility";

export type { ChangeContext, ItemResultChange, ItemResultQueryData } from "./answers/types";
export type { PhotoChange } from "./answers/photos";
export { saveChange } from "./answers/saveChange";
export { updateItemResult, updateItemResults } from "./answers/updateItemResults";
export {
  type ItemChangePayload,
  type ItemResultChangeInput,
  updateListInstanceFromItemResultChangeFieldsBuilder,
} from "./answers/fieldsBuilder";
export { submitListItems, type SubmitListItemsInput } from "./submission/submitListItems";

export * from "./constants";
export * from "./itemTypes";
export * from "./filters/dateRanges";
export * from "./filters/historyFilters";
export * from "./filters/routes";
