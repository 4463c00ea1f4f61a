import { createAction } from "@reduxjs/toolkit";
import { isDeepEqual } from "../../core/records/isDeepEqual";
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

/** What all areas with lists share while one of them is open. An id that names nothing is null or an empty text. */
interface ListsState {
  /** Global ids of the lists that are to be shown now to whoever may see them; null until they are known. */
  readonly displayListInstanceIds: readonly string[] | null;
  /** Global ids of the templates that the signed-in person may manage. */
  readonly authedUserManageableListTemplateIds: readonly string[];
  /** The item that a probe is measuring. */
  readonly itemUuid: string | null;
  /** The item that was recorded last. */
  readonly recordedItemId: string | null;
  readonly modals: {
    readonly numberPad: {
      /** The item for which the pad is open. */
      readonly selectedResultId: string | null;
      /** The warning about typing in a measured value was confirmed, and isn't shown again. */
      readonly enableManualEntryOverrideWarning: boolean;
    };
  };
  /** Hides submitted items. */
  readonly isSweptToggleOn: boolean;
  /** Assignments made now also hold for all later lists. */
  readonly lockedAssignment: boolean;
  readonly selectedPersonToAssign: AssignablePerson | "";
  readonly previousAssignmentPerson: AssignablePerson | null;
  readonly allLocationsEnabledInReports: boolean;
  /** Milliseconds. Changes whenever somebody tries again after a crash. */
  readonly stateRevertedTimestamp: number;
}

// Lists and templates are named by their global ids.

export const setDisplayListInstance = createAction(
  "SET_DISPLAY_LIST_INSTANCES",
  (ids: readonly string[]) => ({ payload: { ids } }),
);

/** Finds out again which lists are to be shown, and alerts to new ones. */
export const refreshListInstancesDisplay = createAction("REFRESH_LIST_INSTANCES_DISPLAY");

export const setAuthedUserManageableListTemplateIds = createAction(
  "SET_AUTHED_USER_MANAGEABLE_LIST_TEMPLATE_IDS",
  (ids: readonly string[]) => ({ payload: { ids } }),
);

/** The person who was chosen last in "Assign to...". */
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

/** Somebody has confirmed that they type in what a probe should measure, and isn't asked again. */
export const enableManualEntryOverrideWarning = createAction<boolean>("SET_MANUAL_ENTRY_OVERRIDE_WARNING");

/** The person who gets the items assigned among the lists to manage; an empty text for nobody. */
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

/** After a sign-out, only how the lists are shown is still there, and who was chosen last. */
function clearAuthedPerson(state: ListsState): ListsState {
  const { displayListInstanceIds, isSweptToggleOn, previousAssignmentPerson, stateRevertedTimestamp } = state;
  const kept = { displayListInstanceIds, isSweptToggleOn, previousAssignmentPerson, stateRevertedTimestamp };
  const left = { ...initialState, ...kept };
  return isDeepEqual(left, state) ? state : left;
}

export const listsReducer = createReducer(initialState, (builder) =>
  builder
    // Keeps the old state for equal ids: they are computed every half minute and seldom change.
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
    // Keeps what the background has found out, since no person could bring it back.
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
