import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import {
  addStoredLocation,
  removeStoredLocation,
  setStoredLocationAccessTime,
  startLoadingLocations,
  stopLoadingLocations,
  storeLocations,
} from "./actions";
import type { LocationCredentials } from "./types";

interface StoredLocationsState {
  /** The stored names are not yet compared with the server's. */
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
    .addCase(setStoredLocationAccessTime, (state, { payload: { locationId, accessTimestamp } }) => ({
      ...state,
      locations: state.locations.map((location) =>
        location.locationId === locationId ? { ...location, accessTimestamp } : location,
      ),
    })),
);

declare module "../../core/store/state" {
  interface State {
    readonly storedLocations: StoredLocationsState;
  }
}

export const selectStoredLocations = (state: State): readonly LocationCredentials[] =>
  state.storedLocations.locations;

export const selectIsLoadingLocations = (state: State): boolean => state.storedLocations.isLoading;
