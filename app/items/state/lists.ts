import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { clock } from "../../platform/clock";
import { userLogoutDone } from "../../state/auth/personAuth";

export interface AssignablePerson {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly roles?: readonly { readonly id: string }[] | null;
}

/** What the areas of the lists share while one of them is shown. An id that names nothing is null or the empty text. */
interface ListsState {
  /** The lists that are displayed now, by global id; null until that is known. */
  readonly displayListInstanceIds: readonly string[] | null;
  /** Global ids of the templates that the signed-in person may manage. */
  readonly authedUserManageableListTemplateIds: readonly string[];
  /** The item that a probe measures now. */
  readonly itemUuid: string | null;
  /** The item whose reading was recorded just now. */
  readonly recordedItemId: string | null;
  readonly modals: {
    readonly numberPad: {
      /** The item that it answers. */
      readonly selectedResultId: string | null;
      /** The warning was confirmed once and does not come again. */
      readonly enableManualEntryOverrideWarning: boolean;
    };
  };
  /** Submitted items are hidden. */
  readonly isSweptToggleOn: boolean;
  /** Assignments made now hold for all coming lists too. */
  readonly lockedAssignment: boolean;
  readonly selectedPersonToAssign: AssignablePerson | "";
  readonly previousAssignmentPerson: AssignablePerson | null;
  readonly allLocationsEnabledInReports: boolean;
  /** Milliseconds; changes with every new try after a crash. */
  readonly stateRevertedTimestamp: number;
}

// Lists and templates go by their global ids.

export const setDisplayListInstance = createAction(
  "SET_DISPLAY_LIST_INSTANCES",
  (ids: readonly string[]) => ({ payload: { ids } }),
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

export const updateItemUuid = createAction<string | null>("UPDATE_ITEM_UUID");

export const updateRecordedItemId = createAction<string | null>("UPDATE_RECORDED_ITEM_ID");

export const updateSelectedResultId = createAction<string | null>("UPDATE_SELECTED_RESULT_ID");

/** Somebody confirmed that they type in what a probe should measure, and need not be asked again. */
export const enableManualEntryOverrideWarning = createAction<boolean>("SET_MANUAL_ENTRY_OVERRIDE_WARNING");

/** Whom assignments in the manage view go to; the empty text for nobody. */
export const updateSelectedPersonToAssignTo = createAction<AssignablePerson | "">(
  "UPDATE_SELECTED_PERSON_TO_ASSIGN_TO",
);

/** Switches between assignments for one list and for all coming ones. */
export const toggleLockedAssignment = createAction("TOGGLE_LOCKED_ASSIGNMENT");

/** Hides the submitted items of a list, or shows them again. */
export const toggleSweptItems = createAction("TOGGLE_SWEPT_ITEMS");

/** Somebody tries again after an area of the lists crashed. */
export const revertListState = createAction("REVERT_STATE");

const initialState: ListsState = {
  displayListInstanceIds: null,
  authedUserManageableListTemplateIds: [],
  itemUuid: "",
  recordedItemId: "",
  modals: { numberPad: { selectedResultId: "", enableManualEntryOverrideWarning: false } },
  isSweptToggleOn: true,
  lockedAssignment: false,
  selectedPersonToAssign: "",
  previousAssignmentPerson: null,
  allLocationsEnabledInReports: false,
  stateRevertedTimestamp: 0,
};

const changeNumberPad = (
  state: ListsState,
  changes: Partial<ListsState["modals"]["numberPad"]>,
): ListsState => ({ ...state, modals: { numberPad: { ...state.modals.numberPad, ...changes } } });

/** What the last person had open is closed, and the next one at the device has rights of their own. */
function clearAuthedPerson(state: ListsState): ListsState {
  const { selectedResultId, enableManualEntryOverrideWarning } = state.modals.numberPad;
  const { allLocationsEnabledInReports } = state;
  const open = [state.itemUuid, state.recordedItemId, selectedResultId, allLocationsEnabledInReports];
  const hasRights = state.authedUserManageableListTemplateIds.length > 0;
  if (!open.some(Boolean) && !enableManualEntryOverrideWarning && !hasRights) return state;
  const { modals, itemUuid, recordedItemId, authedUserManageableListTemplateIds } = initialState;
  return {
    ...state,
    modals,
    allLocationsEnabledInReports: false,
    itemUuid,
    recordedItemId,
    authedUserManageableListTemplateIds,
  };
}

export const listsReducer = createReducer(initialState, (builder) =>
  builder
    // They are worked out every half minute and seldom differ.
    .addCase(setDisplayListInstance, (state, { payload: { ids } }) =>
      state.displayListInstanceIds?.join() === ids.join() &&
      state.displayListInstanceIds.length === ids.length
        ? state
        : { ...state, displayListInstanceIds: ids },
    )
    .addCase(setAuthedUserManageableListTemplateIds, (state, { payload }) => ({
      ...state,
      authedUserManageableListTemplateIds: payload.ids,
    }))
    .addCase(setPreviousAssignmentPerson, (state, { payload }) => ({
      ...state,
      previousAssignmentPerson: payload.person,
    }))
    .addCase(enableAllLocationsInReports, (state, { payload }) => ({
      ...state,
      allLocationsEnabledInReports: payload.enabled,
    }))
    .addCase(updateItemUuid, (state, { payload: itemUuid }) => ({ ...state, itemUuid }))
    .addCase(updateRecordedItemId, (state, { payload: recordedItemId }) => ({
      ...state,
      recordedItemId,
    }))
    .addCase(updateSelectedResultId, (state, { payload: selectedResultId }) =>
      changeNumberPad(state, { selectedResultId }),
    )
    .addCase(enableManualEntryOverrideWarning, (state, { payload }) =>
      changeNumberPad(state, { enableManualEntryOverrideWarning: payload }),
    )
    .addCase(updateSelectedPersonToAssignTo, (state, { payload: selectedPersonToAssign }) => ({
      ...state,
      selectedPersonToAssign,
    }))
    .addCase(toggleLockedAssignment, (state) => ({ ...state, lockedAssignment: !state.lockedAssignment }))
    .addCase(toggleSweptItems, (state) => ({ ...state, isSweptToggleOn: !state.isSweptToggleOn }))
    // What nobody could bring back by hand stays.
    .addCase(revertListState, (state) => ({
      ...initialState,
      displayListInstanceIds: state.displayListInstanceIds,
      authedUserManageableListTemplateIds: state.authedUserManageableListTemplateIds,
      stateRevertedTimestamp: Math.max(clock.now(), state.stateRevertedTimestamp + 1),
    }))
    .addCase(userLogoutDone, clearAuthedPerson),
);

declare module "../../core/store/state" {
  interface State {
    readonly lists: ListsState;
  }
}

export const selectDisplayListInstanceIds = (state: State): readonly string[] | null =>
  state.lists.displayListInstanceIds;
export const selectPersonToAssign = (state: State): AssignablePerson | null =>
  state.lists.selectedPersonToAssign || null;
export const selectPreviousAssignmentPerson = (state: State): AssignablePerson | null =>
  state.lists.previousAssignmentPerson;
export const selectIsAssignmentLocked = (state: State): boolean => state.lists.lockedAssignment;
export const selectItemUuid = (state: State): string | null => state.lists.itemUuid;
export const selectRecordedItemId = (state: State): string | null => state.lists.recordedItemId;
export const selectSelectedResultId = (state: State): string | null =>
  state.lists.modals.numberPad.selectedResultId;
export const selectIsManualEntryConfirmed = (state: State): boolean =>
  state.lists.modals.numberPad.enableManualEntryOverrideWarning;
export const selectIsSweptToggleOn = (state: State): boolean => state.lists.isSweptToggleOn;
export const selectStateRevertedTimestamp = (state: State): number => state.lists.stateRevertedTimestamp;

/** `listTemplateId` is a global id. */
export const selectCanManageList = (state: State, listTemplateId: string): boolean =>
  state.lists.authedUserManageableListTemplateIds.includes(listTemplateId);
