import { createAction } from "@reduxjs/toolkit";

export const SET_AUTHED_USER_MANAGEABLE_LIST_TEMPLATE_IDS = "SET_AUTHED_USER_MANAGEABLE_LIST_TEMPLATE_IDS";
export const setAuthedUserManageableListTemplateIds = createAction(
  SET_AUTHED_USER_MANAGEABLE_LIST_TEMPLATE_IDS,
  (ids: readonly string[]) => ({ payload: { ids } }),
);

/** Hides the submitted items of a list, or shows them again. */
export const TOGGLE_SWEPT_ITEMS = "TOGGLE_SWEPT_ITEMS";
export const toggleSweptItems = createAction(TOGGLE_SWEPT_ITEMS);

/** Somebody tries again after an area of the lists crashed. */
export const REVERT_STATE = "REVERT_STATE";
export const revertListState = createAction(REVERT_STATE);
