import { createSelector } from "@reduxjs/toolkit";
import { getDeviceModel } from "../../core/application/appInfo";
import { domain, graphQLAuthDomain } from "../../core/constants";
import { toGlobalId } from "../../core/globalId";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import { reset } from "../startup";
import {
  clearAuthState,
  deviceAuthResponse,
  downloadApprove,
  setCustomDomain,
  setDaysToSyncBack,
  setInvoiceItemTypeCategoryInfo,
  submitAuthCredentials,
  updateItem,
  updateItems,
} from "./actions";
import { type DeviceAuthState, DeviceMode } from "./types";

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

declare module "../../core/store/state" {
  interface State {
    readonly deviceAuth: DeviceAuthState;
  }
}

export const selectDeviceAuthState = (state: State): DeviceAuthState => state.deviceAuth;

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

/** Names the current location to GraphQL operations. */
export const selectLocationModeInput = createSelector(selectRelayLocationId, (id) => ({
  mode: "LOCATION" as const,
  id,
}));

/** An empty custom domain, as the set-up drawer can store it, is none. */
export const selectDomain = (state: State): string => state.deviceAuth.customDomain || domain;

export const selectAuthDomain = (state: State): string => state.deviceAuth.customDomain || graphQLAuthDomain;

export const selectSharedToken = (state: State): string | null => state.deviceAuth.graphQLToken;

export const selectDeviceMode = (state: State): DeviceMode => state.deviceAuth.deviceMode;

export const selectIsPersonalOrEmployeeDevice = (state: State): boolean =>
  state.deviceAuth.deviceMode === DeviceMode.Personal || state.deviceAuth.deviceMode === DeviceMode.Employee;

export const selectIsEmployeeDevice = (state: State): boolean =>
  state.deviceAuth.deviceMode === DeviceMode.Employee;

/** The database id of the person that a personal device belongs to. */
export const selectDevicePersonId = (state: State): string | null =>
  selectIsPersonalOrEmployeeDevice(state) ? (state.deviceAuth.userId ?? null) : null;
