import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { setLocationAccess, setPersonalAccess } from "../../state/auth/actions";
import type { LocationAccessGroup, PersonalAccess } from "../../state/auth/types";
import { reset } from "../../state/startup";

export interface LocationAccessState {
  /** The locations that the account of the last sign-in may connect this device to. */
  readonly access: readonly LocationAccessGroup[] | null;
  readonly personalAccess: PersonalAccess | null;
}

const initialState: LocationAccessState = { access: null, personalAccess: null };

export const locationAccessReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(setLocationAccess, (state, { payload }) => ({ ...state, access: payload.access }))
    .addCase(setPersonalAccess, (state, { payload }) => ({
      ...state,
      personalAccess: payload.personalAccess,
    }))
    .addCase(reset, () => initialState),
);

declare module "../../core/store/state" {
  interface State {
    readonly locationAccess: LocationAccessState;
  }
}

export const selectLocationAccess = (state: State): LocationAccessState["access"] =>
  state.locationAccess.access;

export const selectPersonalAccess = (state: State): PersonalAccess | null =>
  state.locationAccess.personalAccess;
