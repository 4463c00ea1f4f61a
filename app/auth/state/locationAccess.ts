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

/** A person's rights at one company. The flags below it count only when they are the number 1. */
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

/** What is known of a person who signs in with an account. Each answer adds some of it. */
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

/** Contains a password, so payloads of actions must never be logged. */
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
  /** The locations to which the last signed-in account can connect this device. */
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
