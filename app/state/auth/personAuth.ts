/*
 * Keeps the signed-in person's record, permissions and personal token in one slice of the store,
 * with the actions that change it and the selectors that read it. The reducer takes a sign-in from
 * `userLoginDone` and derives the permissions from the record; `updatePerson` merges a change into
 * the record and derives them anew. `userLogin`, `userLogout`, `resetTimer` and
 * `askForGraphQLToken` have no case in the reducer, so dispatching them leaves this slice as it
 * is. `userLogoutDone` and `reset` bring back the initial state, token and flags included.
 */
import { createAction, createSelector } from "@reduxjs/toolkit";
import { mergeDeep } from "../../core/records/mergeDeep";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { readClaims } from "../../core/tokenClaims";
import { reset } from "../startup";
import {
  checkHasPermission,
  getPersonRights,
  getUserPermissions,
  type SensorsPermission,
} from "./permissions";
import type { Person, PersonRole, SensorsPermissions } from "./person";

interface PersonAuthState {
  /** Empty when nobody is signed in. */
  readonly person: Partial<Person>;
  /** Seconds without activity after which the person is signed out. */
  readonly loginTimeout: number;
  /**
   * Derived from `person`. A new reducer case that changes the roles has to derive it again, or
   * the two drift apart.
   */
  readonly permissions: readonly string[];
  readonly flags: { readonly [Flag in keyof typeof FLAGS]?: boolean };
  /**
   * Null until a token comes and again after the sign-out. A sign-in doesn't touch it.
   */
  readonly graphQLToken: string | null;
  /**
   * True from `startFetchingGraphQLToken` until `updatePersonalGraphQLToken`, even if that one
   * brings null.
   */
  readonly fetchingToken: boolean;
}

/** Signs a person in. `userLoginDone` follows when that is done. */
export const userLogin = createAction("USER_LOGIN", (person: Person, timeoutSeconds?: number | null) => ({
  payload: { person, timeoutSeconds },
}));

export const userLoginDone = createAction(
  "USER_LOGIN_DONE",
  (person: Person, timeoutSeconds?: number | null) => ({ payload: { person, timeoutSeconds } }),
);

/**
 * The reducer keeps the person until `userLogoutDone`, so selectors still give the record while
 * the sign-out runs.
 */
export const userLogout = createAction("USER_LOGOUT", (forceLogout = false) => ({
  payload: { forceLogout },
}));

export const userLogoutDone = createAction("USER_LOGOUT_DONE");

export const userUpdatesLanguage = createAction<string>("USER_UPDATES_LANGUAGE");

/** Somebody has done something, so the time until the sign-out starts anew. */
export const resetTimer = createAction("RESET_TIMER");

/** Flags that are cleared with the next sign-in. */
export const FLAGS = { HIDE_MULTIPRINT_TIP: "HIDE_MULTIPRINT_TIP" } as const;

export const setFlag = createAction("SET_FLAG", (key: keyof typeof FLAGS, value: boolean) => ({
  payload: { key, value },
}));

/** The record of the signed-in person was changed. */
export const updatePerson = createAction("UPDATE_PERSON", (person: Partial<Person>) => ({
  payload: { person },
}));

export const updatePersonalGraphQLToken = createAction(
  "UPDATE_PERSONAL_GRAPHQL_TOKEN",
  (token: string | null) => ({ payload: { token } }),
);

export const startFetchingGraphQLToken = createAction("START_FETCHING_GRAPHQL_TOKEN");

/** Something is asked of the server that needs the person's token, and it hasn't come yet. */
export const askForGraphQLToken = createAction("ASK_FOR_GRAPHQL_TOKEN");

/**
 * 30 minutes. It also replaces a timeout of 0, because the reducer falls back with `||`: 600 stays
 * 600, but 0 and null become 1800.
 */
const DEFAULT_LOGIN_TIMEOUT = 1800;

const initialState: PersonAuthState = {
  person: {},
  loginTimeout: DEFAULT_LOGIN_TIMEOUT,
  permissions: [],
  flags: {},
  graphQLToken: null,
  fetchingToken: false,
};

export const personAuthReducer = createReducer(initialState, (builder) =>
  builder
    // Keeps the personal token, which may have come already.
    .addCase(userLoginDone, (state, { payload: { person, timeoutSeconds } }) => ({
      ...state,
      person,
      permissions: getUserPermissions(person),
      flags: {},
      loginTimeout: timeoutSeconds || DEFAULT_LOGIN_TIMEOUT,
    }))
    .addCase(userUpdatesLanguage, (state, { payload: language }) => ({
      ...state,
      person: { ...state.person, preferredLanguage: language, language },
    }))
    .addCase(updatePerson, (state, { payload }) => {
      // The payload may hold only some fields, so the permissions are taken from the merged
      // record. Derived from the payload alone, they would ignore roles that it doesn't mention.
      const person = mergeDeep(state.person, payload.person);
      return { ...state, person, permissions: getUserPermissions(person) };
    })
    .addCase(updatePersonalGraphQLToken, (state, { payload }) => ({
      ...state,
      graphQLToken: payload.token,
      fetchingToken: false,
    }))
    .addCase(startFetchingGraphQLToken, (state) => ({ ...state, fetchingToken: true }))
    .addCase(setFlag, (state, { payload }) => ({
      ...state,
      flags: { ...state.flags, [payload.key]: payload.value },
    }))
    .addCase(userLogoutDone, () => initialState)
    .addCase(reset, () => initialState),
);

declare module "../../core/store/state" {
  interface State {
    readonly personAuth: PersonAuthState;
  }
}

/**
 * One shared array, so that a person without roles gives the same reference at each call. A new
 * `[]` each time would look like a change to whoever compares by reference.
 */
const noRoles: readonly PersonRole[] = [];

export const selectAuthedPerson = (state: State): Partial<Person> => state.personAuth.person;

export const selectAuthedPersonId = (state: State): string | undefined => state.personAuth.person.id;

export const selectLoggedInPersonRoles = (state: State): readonly PersonRole[] =>
  state.personAuth.person.roles ?? noRoles;

export const selectPersonalToken = (state: State): string | null => state.personAuth.graphQLToken;

export const selectIsFetchingToken = (state: State): boolean => state.personAuth.fetchingToken;

export const selectLoginTimeout = (state: State): number => state.personAuth.loginTimeout;

/**
 * A flag that was not set since the last sign-in or sign-out counts as false.
 */
export const selectPersonSessionFlag = (state: State, key: keyof typeof FLAGS): boolean =>
  state.personAuth.flags[key] ?? false;

/**
 * Looks in the stored permissions, whereas the selectors below work from the rights computed out
 * of the record.
 */
export const currentUserHasPermission = (state: State, name: string): boolean =>
  checkHasPermission(state.personAuth.permissions, name);

/**
 * Memoized on the person object: the rights are computed again only when a reducer case has
 * replaced the record, so the selectors built on this one are cheap to call often.
 */
export const selectPersonRights = createSelector(selectAuthedPerson, getPersonRights);

export const selectIsDeviceAdmin = (state: State): boolean => selectPersonRights(state).isDeviceAdmin;

export const selectIsLocationAdminAndUp = (state: State): boolean =>
  selectPersonRights(state).isLocationAdminAndUp;

export const selectIsSchedulingAdminAndUp = (state: State): boolean =>
  selectPersonRights(state).isSchedulingAdminAndUp;

export const selectIsSensorAdmin = (state: State): boolean => selectPersonRights(state).isSensorAdmin;

/**
 * Whether the person administers the application for its maker, and sees the developer tools. The server says so in the
 * token.
 */
export const selectIsKevraAdmin = createSelector(
  selectAuthedPersonId,
  selectPersonalToken,
  (personId, token): boolean => {
    // The token outlives a new sign-in and may be there before the person is, so a token alone is
    // not enough.
    if (!personId || !token) return false;
    try {
      // Strict on purpose of the type: a claim of 1 or "true" gives false.
      return readClaims(token).isKevraAdmin === true;
    } catch {
      // A token whose claims can't be read counts as no right, instead of an error thrown into
      // whoever selects.
      return false;
    }
  },
);

/**
 * False for a person without roles, since `some` finds nothing in an empty list.
 */
export const hasRoleThatIsUsedForScheduling = (state: State): boolean =>
  selectLoggedInPersonRoles(state).some((role) => role.useForScheduling);

const selectSensorsPermissions = (state: State): SensorsPermissions =>
  selectPersonRights(state).sensorsPermissions;

export const selectHasSensorsPermission = (state: State, permission: SensorsPermission): boolean =>
  selectSensorsPermissions(state)[permission];
