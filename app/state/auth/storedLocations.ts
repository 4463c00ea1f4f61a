import { createAction } from "@reduxjs/toolkit";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";

/** The stored connection to a location. */
export interface LocationCredentials {
  readonly deviceKey: string;
  readonly deviceId: string;
  readonly locationId: string;
  readonly locationName: string;
  readonly companyId: string;
  readonly companyName: string;
  readonly customDomain?: string | null;
  readonly authKeyId?: string | null;
  /** The device's token at this location. */
  readonly graphQLToken?: string | null;
  /** The token of the device's owner. It is stored with this typing error. */
  readonly personalQraphQLToken?: string | null;
  /** Unix seconds of the last start on this location. */
  readonly accessTimestamp?: number;
}

/** Null when a new location is to be added. */
export const chooseLocation = createAction("CHOOSE_LOCATION", (locationId: string | null) => ({
  payload: { locationId },
}));

/** Also written into the current-location file, so that the next start adds a location. */
export const ADD_LOCATION = "ADD_LOCATION";
export const addLocation = createAction(ADD_LOCATION);

export const switchToLocation = createAction(
  "SWITCH_TO_LOCATION",
  (locationId: string, shouldResync?: unknown) => ({
    payload: { locationId, shouldResync: Boolean(shouldResync) },
  }),
);

export const storeLocations = createAction(
  "STORE_LOCATIONS",
  (locations: readonly LocationCredentials[]) => ({ payload: { locations } }),
);

const addStoredLocation = createAction("ADD_STORED_LOCATION", (location: LocationCredentials) => ({
  payload: { location },
}));

export const removeStoredLocation = createAction("REMOVE_STORED_LOCATION", (locationId: string) => ({
  payload: { locationId },
}));

export const startLoadingLocations = createAction("START_LOADING_LOCATIONS");

export const stopLoadingLocations = createAction("STOP_LOADING_LOCATIONS");

/** `id` is a global id. */
export interface NamedLocation {
  readonly id: string;
  readonly name: string;
}

export const checkLocationUpdates = createAction(
  "CHECK_LOCATION_UPDATES",
  (locations?: readonly NamedLocation[] | null) => ({ payload: { locations } }),
);

/** The type has always been written without the D of "STORED". */
export const setStoredLocationAccessTime = createAction(
  "SET_STORE_LOCATION_ACCESS_TIME",
  (locationId: string, accessTimestamp: number) => ({ payload: { locationId, accessTimestamp } }),
);

export const updateLocations = createAction("UPDATE_LOCATIONS");

interface StoredLocationsState {
  /** The names are still being compared with the server's. */
  readonly isLoading: boolean;
  readonly locations: readonly LocationCredentials[];
}

const initialState: StoredLocationsState = { isLoading: true, locations: [] };

export const storedLocationsReducer = createReducer(initialState, (builder) =>
  builder
    .addCase(storeLocations, (state, { payload }) => ({ ...state, locations: payload.locations }))
    .addCase(addStoredLocation, (state, { payload }) => ({
      ...state,
      locations: [...state.locations, payload.location],
    }))
    .addCase(removeStoredLocation, (state, { payload }) => ({
      ...state,
      locations: state.locations.filter(({ locationId }) => locationId !== payload.locationId),
    }))
    .addCase(startLoadingLocations, (state) => ({ ...state, isLoading: true }))
    .addCase(stopLoadingLocations, (state) => ({ ...state, isLoading: false }))
    .addCase(setStoredLocationAccessTime, (state, { payload: { locationId, accessTimestamp } }) => {
      const first = state.locations.find((location) => location.locationId === locationId);
      return {
        ...state,
        locations: state.locations.map((location) =>
          location === first ? { ...location, accessTimestamp } : location,
        ),
      };
    }),
);

declare module "../../core/store/state" {
  interface State {
    readonly storedLocations: StoredLocationsState;
  }
}

export const selectStoredLocations = (state: State): readonly LocationCredentials[] =>
  state.storedLocations.locations;

export const selectIsLoadingLocations = (state: State): boolean => state.storedLocations.isLoading;
