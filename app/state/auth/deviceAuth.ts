/*
 * Keeps the device's identity, connection and mode in the store's `deviceAuth` slice. The creators
 * make the actions, the reducer merges their payloads into a new state object, and the selectors
 * at the end read it, with fallbacks for the domains and the owner. The same action types are
 * declared in `actions.ts`; both creators lead to the same reducer cases, so their payload shapes
 * have to agree. A reset or a cleared authentication puts the whole slice back to its initial
 * state.
 */
import { createAction, createSelector } from "@reduxjs/toolkit";
import { getDeviceModel } from "../../core/application/appInfo";
import { domain, graphQLAuthDomain } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import type { FieldOf } from "../../core/records/fieldOf";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { reset } from "../startup";

/** Whether everybody uses the device with a PIN, or only the person it was set up for. */
export const DeviceMode = {
  Shared: "SHARED",
  Personal: "PERSONAL",
  Employee: "EMPLOYEE",
} as const;
/**
 * Shares its name with the object above, so one import gives both the values and the union of
 * `SHARED`, `PERSONAL` and `EMPLOYEE`.
 */
export type DeviceMode = (typeof DeviceMode)[keyof typeof DeviceMode];

/** The device's identity and connection. */
export interface DeviceAuthState {
  /** The code that has connected the device. */
  readonly authCode?: string;
  readonly authKeyId: string | null;
  readonly brand: string | null;
  readonly companyCreateTimestamp: number | null;
  readonly companyId: string | null;
  readonly companyName: string | null;
  /**
   * When set, it replaces the default of both `selectDomain` and `selectAuthDomain`.
   */
  readonly customDomain: string | null;
  readonly daysToSyncBack: number | null;
  readonly deviceId: string | null;
  readonly deviceKey: string | null;
  readonly deviceName: string | null;
  readonly deviceType: string;
  readonly deviceMode: DeviceMode;
  readonly error: unknown;
  readonly grants: Readonly<Record<string, unknown>> | null;
  readonly graphQLToken: string | null;
  readonly invoiceItemTypeCategoryId: string | null;
  readonly invoiceItemTypeCategoryName: string | null;
  readonly locationId: string | null;
  readonly locationName: string | null;
  readonly mode: string | null;
  readonly socketUrl: string | null;
  readonly statusCode: number | string | null;
  readonly statusMsg: string | null;
  readonly pushToken: string | null;
  /** Somebody has allowed the first download. */
  readonly payload: boolean;
  readonly physicalDeviceId?: string | null;
  readonly personalQraphQLToken?: string | null;
  /** The account with which the device was connected. Once its owner is signed in, their database id. */
  readonly userId?: string | null;
}

/**
 * What an update may carry: any subset of the state, so a merge leaves the other fields alone.
 */
export type DeviceAuthFields = Partial<DeviceAuthState>;

export const clearAuthState = createAction("CLEAR_AUTH_STATE");

const submitAuthCredentials = createAction("DEVICE_AUTH_REQUEST", (_ignored: unknown, authCode: string) => ({
  payload: { data: { authCode } },
}));

export const deviceAuthResponse = createAction("DEVICE_AUTH_RESPONSE", (response: DeviceAuthFields) => ({
  payload: { response },
}));

export const setCustomDomain = createAction("SET_CUSTOM_DOMAIN", (domain: string | null) => ({
  payload: { domain },
}));

export const setDaysToSyncBack = createAction("SET_DAYS_TO_SYNC_BACK", (days: number | null) => ({
  payload: { days },
}));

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

/**
 * Takes key and value together as one tuple derived from the state's type, unlike the creator in
 * `actions.ts`, which accepts any pair.
 */
export const updateItem = createAction("UPDATE_ITEM", (...[key, value]: FieldOf<DeviceAuthState>) => ({
  payload: { key, value },
}));

export const updateItems = createAction<DeviceAuthFields>("UPDATE_ITEMS");

export const downloadApprove = createAction("APPROVED_FOR_INITIAL_DOWNLOAD", () => ({ payload: true }));

/**
 * This and `checkDeviceApproval` have no case in the reducer below, so dispatching them leaves
 * this slice as it is.
 */
export const selectDeviceConfiguration = createAction(
  "SELECT_DEVICE_CONFIGURATION",
  (deviceMode: DeviceMode, locationAuthCode: string, userId?: string | null) => ({
    payload: { deviceMode, locationAuthCode, userId },
  }),
);

export const checkDeviceApproval = createAction("CHECK_DEVICE_APPROVAL", () => ({ payload: { data: {} } }));

/**
 * The optional fields, such as `authCode` and `userId`, are left out and read as undefined until
 * an action sets them. The device's type is read once, when this module loads.
 */
const initialState: DeviceAuthState = {
  authKeyId: null,
  brand: null,
  companyCreateTimestamp: null,
  companyId: null,
  companyName: null,
  customDomain: null,
  daysToSyncBack: null,
  deviceId: null,
  deviceKey: null,
  deviceName: null,
  deviceType: getDeviceModel(),
  deviceMode: DeviceMode.Shared,
  error: null,
  grants: null,
  graphQLToken: null,
  invoiceItemTypeCategoryId: null,
  invoiceItemTypeCategoryName: null,
  locationId: null,
  locationName: null,
  mode: null,
  socketUrl: null,
  statusCode: null,
  statusMsg: null,
  pushToken: null,
  payload: false,
};

/**
 * Each case returns a new object or the shared initial one. The spreads replace whole fields: a
 * response with `{ deviceMode: "PERSONAL" }` changes the mode and keeps the rest, and a new
 * `grants` object replaces the old one instead of being merged with it. Both clearing cases also
 * drop the custom domain, the tokens and the owner, and make the device shared again.
 */
export const deviceAuthReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(submitAuthCredentials, (state, { payload }) => ({ ...state, ...payload.data }))
    .addCase(deviceAuthResponse, (state, { payload }) => ({ ...state, ...payload.response }))
    .addCase(setCustomDomain, (state, { payload }) => ({ ...state, customDomain: payload.domain }))
    .addCase(setDaysToSyncBack, (state, { payload }) => ({ ...state, daysToSyncBack: payload.days }))
    .addCase(setInvoiceItemTypeCategoryInfo, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(updateItem, (state, { payload }) => ({ ...state, [payload.key]: payload.value }))
    .addCase(updateItems, (state, { payload }) => ({ ...state, ...payload }))
    .addCase(downloadApprove, (state) => ({ ...state, payload: true }))
    .addCase(clearAuthState, () => initialState)
    .addCase(reset, () => initialState),
);

/**
 * Adds this slice to the type that the selectors below take. The key has to be the one under which
 * the reducer is registered, or the selectors find nothing there.
 */
declare module "../../core/store/state" {
  interface State {
    readonly deviceAuth: DeviceAuthState;
  }
}

export const selectDeviceAuthState = (state: State): DeviceAuthState => state.deviceAuth;

/**
 * Memoized on the whole slice: a change to another field, such as a token, also gives a new object
 * with the same four ids. Compare the ids, not the object.
 */
export const getCompanyLocationDeviceIds = createSelector(
  selectDeviceAuthState,
  ({ companyId, locationId, deviceId, deviceKey }) => ({ companyId, locationId, deviceId, deviceKey }),
);

export const selectCompanyId = (state: State): string | null => state.deviceAuth.companyId;

export const selectLocationId = (state: State): string | null => state.deviceAuth.locationId;

export const selectLocationName = (state: State): string | null => state.deviceAuth.locationName;

export const selectRelayLocationId = createSelector(selectLocationId, (id) =>
  toGlobalId("Location", id ?? ""),
);

/** `||`, because the set-up can store an empty custom domain, which means none. */
export const selectDomain = (state: State): string => state.deviceAuth.customDomain || domain;

/**
 * An empty custom domain counts as none here too, and a set one takes the place of the separate
 * default for authentication.
 */
export const selectAuthDomain = (state: State): string => state.deviceAuth.customDomain || graphQLAuthDomain;

export const selectSharedToken = (state: State): string | null => state.deviceAuth.graphQLToken;

export const selectDeviceMode = (state: State): DeviceMode => state.deviceAuth.deviceMode;

export const selectIsPersonalOrEmployeeDevice = (state: State): boolean =>
  state.deviceAuth.deviceMode === DeviceMode.Personal || state.deviceAuth.deviceMode === DeviceMode.Employee;

export const selectIsEmployeeDevice = (state: State): boolean =>
  state.deviceAuth.deviceMode === DeviceMode.Employee;

/**
 * Database id of the device's owner. Before the start has found them in the location's data, it can be that of their
 * account. Null for a shared device.
 */
export const selectDevicePersonId = (state: State): string | null =>
  selectIsPersonalOrEmployeeDevice(state) ? (state.deviceAuth.userId ?? null) : null;
