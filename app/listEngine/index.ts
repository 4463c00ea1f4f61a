/**
 * The checklist engine: creates, counts, answers and submits lists. It reads SQL and knows no screen.
 *
 * Others take single modules of it, so that a start loads no more than it needs. Synchronisation has
 * `followReceivedAnswers` and `recountLists` after a download, and `recountOpenLists` after the first one. Screens have
 * the folders that need no database: `items` (what an item's answer, rules and corrective action say) and `measurement`
 * (units and temperatures).
 */
export { assignItem } from "./assignItem";
export { changeList } from "./changeList";
export { deleteList } from "./deleteList";
export { ListInstance } from "./ListInstance";
export { ListTemplate } from "./ListTemplate";
export { createOwnList, type OwnList, planFollowUp } from "./creation/ownList";
export { retryList } from "./creation/retryList";
export type { ItemResultChange } from "./answers/types";
export { saveChange } from "./answers/saveChange";
export { updateItemResult, updateItemResults } from "./answers/updateItemResults";
export { createWorkOrder, submitWorkOrder } from "./workOrders";
export { submitListItems } from "./submission/submitListItems";
