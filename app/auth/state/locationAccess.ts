import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { reset } from "../../state/startup";

/** A location that an account may connect a device to. */
export interface AccessibleLocation {
  readonly authCode: string;
  readonly locationName: string;
}

interface LocationAccessGroup {
  readonly locations: readonly AccessibleLocation[];
}

type Flag = boolean | number | null | undefined;

/** What a person may do at one company. Flags below the company count only as the number 1. */
export interface CompanyGrants {
  readonly isSuperGlobalAdmin?: Flag;
  readonly isGlobalAdmin?: Flag;
  readonly isAdmin?: Flag;
  readonly isBillingAdmin?: Flag;
  readonly isKevraSensorsAdmin?: Flag;
  readonly company?: Readonly<
    Record<
      string,
      {
        readonly contentGroups?: Readonly<
          Record<
            string,
            {
              readonly isContentGroupAdmin?: Flag;
              readonly locations?: Readonly<Record<string, Readonly<Record<string, Flag>>>>;
            }
          >
        >;
      }
    >
  >;
}

/** What is known of a person who signed in with an account. It fills up as the answers arrive. */
export interface PersonalAuthInfo {
  readonly graphQLToken?: string;
  readonly grants?: Readonly<Record<string, CompanyGrants>>;
  readonly mode?: string;
  readonly user?: { readonly id?: string } & Readonly<Record<string, unknown>>;
  readonly companyId?: string;
  readonly locationId?: string;
}

export interface PersonalAccess {
  readonly authInfo: PersonalAuthInfo;
  readonly error?: unknown;
}

/** Carries a password: nothing may print the payloads of actions. */
export const locationAccessRequest = createAction(
  "LOCATION_ACCESS_REQUEST",
  (email: string, password: string) => ({ payload: { email, password } }),
);

export const setLocationAccess = createAction(
  "SET_LOCATION_ACCESS",
  (access: readonly LocationAccessGroup[]) => ({ payload: { access } }),
);

export const setPersonalAccess = createAction("SET_PERSONAL_ACCESS", (personalAccess: PersonalAccess) => ({
  payload: { personalAccess },
}));

interface LocationAccessState {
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
