import { createAction } from "@reduxjs/toolkit";

// Lists and templates go by their global ids.

export interface AssignablePerson {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly roles?: readonly { readonly id: string }[] | null;
}

export interface ListSortOrder {
  readonly orderBy: string;
  readonly orderDirection: "ASC" | "DESC";
}

export const setDisplayListInstance = createAction(
  "SET_DISPLAY_LIST_INSTANCES",
  (ids: readonly string[]) => ({
    payload: { ids },
  }),
);

/** Works out anew which lists are displayed, and tells of those that are new. */
export const refreshListInstancesDisplay = createAction("REFRESH_LIST_INSTANCES_DISPLAY");

export const setAuthedUserManageableListTemplateIds = createAction(
  "SET_AUTHED_USER_MANAGEABLE_LIST_TEMPLATE_IDS",
  (ids: readonly string[]) => ({ payload: { ids } }),
);

/** Whom somebody chose last in "Assign to...". */
export const setPreviousAssignmentPerson = createAction(
  "SET_PREVIOUS_ASSIGNMENT_PERSON",
  (person: AssignablePerson) => ({ payload: { person } }),
);

export const enableAllLocationsInReports = createAction(
  "ENABLE_ALL_LOCATIONS_IN_REPORTS",
  (enabled: boolean) => ({ payload: { enabled } }),
);

/** The item that a probe measures now. */
export const updateItemUuid = createAction<string | null>("UPDATE_ITEM_UUID");

/** The item whose reading was recorded just now. */
export const updateRecordedItemId = createAction<string | null>("UPDATE_RECORDED_ITEM_ID");

/** The item that the number pad answers. */
export const updateSelectedResultId = createAction<string | null>("UPDATE_SELECTED_RESULT_ID");

/** Somebody confirmed that they type in what a probe should measure, and need not be asked again. */
export const enableManualEntryOverrideWarning = createAction<boolean>("SET_MANUAL_ENTRY_OVERRIDE_WARNING");

/** Whom assignments in the manage view go to; the empty text for nobody. */
export const updateSelectedPersonToAssignTo = createAction<AssignablePerson | "">(
  "UPDATE_SELECTED_PERSON_TO_ASSIGN_TO",
);

/** The dialog that asks whether assignments are to last. */
export const toggleLockModal = createAction("TOGGLE_LOCK_MODAL");

/** Switches between assignments for one list and for all coming ones. */
export const toggleLockedAssignment = createAction("TOGGLE_LOCKED_ASSIGNMENT");

export const toggleFilterDrawer = createAction<boolean>("TOGGLE_FILTER_DRAWER");

/** Hides the submitted items of a list, or shows them again. */
export const toggleSweptItems = createAction("TOGGLE_SWEPT_ITEMS");

export const toggleListCategoryFilter = createAction<boolean>("TOGGLE_LIST_CATEGORY_FILTER");

export const updateListSortOrder = createAction<ListSortOrder>("UPDATE_LIST_SORT_ORDER");

/** Somebody tries again after an area of the lists crashed. */
export const revertListState = createAction("REVERT_STATE");
