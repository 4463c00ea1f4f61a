/*
 * Declares the actions for connecting a device, signing people in and out, keeping the connected
 * locations and choosing one during set-up, with the paths of the set-up screens. The creators
 * only shape payloads; the effect comes from whoever matches their type. Several repeat a type
 * text that `deviceAuth.ts` declares too. Redux Toolkit matches actions by that text, so an action
 * from either creator reaches the device reducer, and text and payload shape have to stay equal in
 * both places.
 */
import { createAction } from "@reduxjs/toolkit";
import type { Person } from "./person";
import type {
  DeviceAuthFields,
  DeviceMode,
  LocationAccessGroup,
  LocationCredentials,
  PersonalAccess,
} from "./types";

// The device and its connection.

export const clearAuthState = createAction("CLEAR_AUTH_STATE");

/**
 * Ignores its first argument, so the code has to be passed as the second. It lies under `data`
 * because the device reducer spreads that object into its state.
 */
export const submitAuthCredentials = createAction(
  "DEVICE_AUTH_REQUEST",
  (_ignored: unknown, authCode: string) => ({ payload: { data: { authCode } } }),
);

/**
 * Merged into the device's state: fields left out keep their value, while one given as `undefined`
 * overwrites.
 */
export const deviceAuthResponse = createAction("DEVICE_AUTH_RESPONSE", (response: DeviceAuthFields) => ({
  payload: { response },
}));

/**
 * Null goes back to the default domains.
 */
export const setCustomDomain = createAction("SET_CUSTOM_DOMAIN", (domain: string | null) => ({
  payload: { domain },
}));

export const setDaysToSyncBack = createAction("SET_DAYS_TO_SYNC_BACK", (days: number | null) => ({
  payload: { days },
}));

/**
 * The payload's keys have to equal the state's field names, since the device reducer spreads the
 * payload as it is.
 */
export const setInvoiceItemTypeCategoryInfo = createAction(
  "SET_INVOICE_ITEM_TYPE_CATEGORY_INFO",
  ({
    invoiceItemTypeCategoryId,
    invoiceItemTypeCategoryName,
  }: {
    invoiceItemTypeCategoryId: string | null;
    invoiceItemTypeCategoryName: string | null;
  }) => ({ payload: { invoiceItemTypeCategoryId, invoiceItemTypeCategoryName } }),
);

/** Null asks for a new location. */
export const chooseLocation = createAction("CHOOSE_LOCATION", (locationId: string | null) => ({
  payload: { locationId },
}));

/** Also stands in the current-location file, where it asks for a new location at the next start. */
export const ADD_LOCATION = "ADD_LOCATION";
export const addLocation = createAction(ADD_LOCATION);

/**
 * Turns the optional second argument into a real boolean: left out it gives false, and a non-empty
 * text such as "false" gives true.
 */
export const switchToLocation = createAction(
  "SWITCH_TO_LOCATION",
  (locationId: string, shouldResync?: unknown) => ({
    payload: { locationId, shouldResync: Boolean(shouldResync) },
  }),
);

/**
 * Accepts any text as key and any value; the creator of the same type in `deviceAuth.ts` derives
 * both from the state's fields.
 */
export const updateItem = createAction("UPDATE_ITEM", (key: string, value: unknown) => ({
  payload: { key, value },
}));

/**
 * Here the payload is the fields themselves, without a wrapper as in `deviceAuthResponse`.
 */
export const updateItems = createAction<DeviceAuthFields>("UPDATE_ITEMS");

/**
 * The device reducer doesn't read this payload; it sets its own `payload` field to true.
 */
export const downloadApprove = createAction("APPROVED_FOR_INITIAL_DOWNLOAD", () => ({ payload: true }));

export const selectDeviceConfiguration = createAction(
  "SELECT_DEVICE_CONFIGURATION",
  (deviceMode: DeviceMode, locationAuthCode: string, userId?: string | null) => ({
    payload: { deviceMode, locationAuthCode, userId },
  }),
);

export const checkDeviceApproval = createAction("CHECK_DEVICE_APPROVAL", () => ({ payload: { data: {} } }));

// The person at the device.

/** Asks for a sign-in; `USER_LOGIN_DONE` says that it happened. */
export const userLogin = createAction("USER_LOGIN", (person: Person, timeoutSeconds?: number | null) => ({
  payload: { person, timeoutSeconds },
}));

/**
 * Has the same payload as `userLogin`, so a listener gets person and timeout without having kept
 * the request.
 */
export const userLoginDone = createAction(
  "USER_LOGIN_DONE",
  (person: Person, timeoutSeconds?: number | null) => ({ payload: { person, timeoutSeconds } }),
);

/**
 * Without an argument this is an ordinary, unforced logout.
 */
export const userLogout = createAction("USER_LOGOUT", (forceLogout = false) => ({
  payload: { forceLogout },
}));

export const userLogoutDone = createAction("USER_LOGOUT_DONE");

export const userUpdatesLanguage = createAction<string>("USER_UPDATES_LANGUAGE");

/** Somebody acted on the screen. */
export const resetTimer = createAction("RESET_TIMER");

/**
 * The type accepts any text as key; take it from `FLAGS` below so that setter and reader agree.
 */
export const setFlag = createAction("SET_FLAG", (key: string, value: unknown) => ({
  payload: { key, value },
}));

export const updatePerson = createAction("UPDATE_PERSON", (person: Partial<Person>) => ({
  payload: { person },
}));

export const updatePersonalGraphQLToken = createAction(
  "UPDATE_PERSONAL_GRAPHQL_TOKEN",
  (token: string | null) => ({ payload: { token } }),
);

export const startFetchingGraphQLToken = createAction("START_FETCHING_GRAPHQL_TOKEN");

/** Keys of the flags that last for one sign-in. */
export const FLAGS = { HIDE_MULTIPRINT_TIP: "HIDE_MULTIPRINT_TIP" } as const;

// The locations that this device is connected to.

export const storeLocations = createAction(
  "STORE_LOCATIONS",
  (locations: readonly LocationCredentials[]) => ({
    payload: { locations },
  }),
);

export const addStoredLocation = createAction("ADD_STORED_LOCATION", (location: LocationCredentials) => ({
  payload: { location },
}));

export const removeStoredLocation = createAction("REMOVE_STORED_LOCATION", (locationId: string) => ({
  payload: { locationId },
}));

export const startLoadingLocations = createAction("START_LOADING_LOCATIONS");

export const stopLoadingLocations = createAction("STOP_LOADING_LOCATIONS");

/** `id` is the global id of a Location. */
export interface NamedLocation {
  readonly id: string;
  readonly name: string;
}

/**
 * Null, undefined and an empty list pass through as different payloads, so a listener has to
 * handle a missing list.
 */
export const checkLocationUpdates = createAction(
  "CHECK_LOCATION_UPDATES",
  (locations?: readonly NamedLocation[] | null) => ({ payload: { locations } }),
);

/** The text has no D, unlike the name. */
export const setStoredLocationAccessTime = createAction(
  "SET_STORE_LOCATION_ACCESS_TIME",
  (locationId: string, accessTimestamp: number) => ({ payload: { locationId, accessTimestamp } }),
);

export const updateLocations = createAction("UPDATE_LOCATIONS");

// The locations that an account offers during set-up.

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

/**
 * `as const` keeps each path as a literal type, so the type of a route can be derived from this
 * table.
 */
export const SETUP_ROUTES = {
  REQUIRE_CREDENTIALS: "/setup/credentials",
  CONNECT_TO_LOCATION: "/setup/connect",
  CHOOSE_OR_ADD_LOCATION: "/setup/locations",
  CHOOSE_LOCATION_AUTH_CODE: "/setup/choose-location",
  REQUIRE_QR_CODE: "/setup/scan",
  QR_CODE_INVALID: "/setup/invalid-code",
  REQUIRE_MANUAL_LOCATION_CODE: "/setup/location-code",
  INITIAL_DOWNLOAD: "/setup/download",
  INITIAL_SYNC: "/setup/sync",
  STARTUP_FAILED: "/setup/failed",
  DEVICE_DELETED: "/setup/device-deleted",
  INTRODUCTION: "/setup/introduction",
  NO_LOCATIONS: "/setup/no-locations",
  DEAUTHENTICATED: "/setup/deauthenticated",
  FORGOT_PASSWORD: "/setup/forgot-password",
  FORGOT_PASSWORD_CONFIRMATION: "/setup/password-sent",
} as const;
