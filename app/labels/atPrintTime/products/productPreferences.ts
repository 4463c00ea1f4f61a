/*
 * Reads the chosen columns and the sort order from one group of the device's preferences, with
 * defaults where nothing usable is stored.
 */
import { isRecord } from "../../../core/records/json";
import type { State } from "../../../core/store/state";
import { selectDevicePreferences } from "../../../state/settings/selectors";
import type { SortOrder } from "./productRows";

// Preferences of this device for the list of products.

const GROUP = "atPrintTimeProducts";
/**
 * The last part has to match the name that the selector below reads, or a saved choice would never
 * show.
 */
export const COLUMNS_PATH = [GROUP, "columns"] as const;
export const SORT_PATH = [GROUP, "sort"] as const;

/**
 * Shared constants, because a new array or object from a selector would look like a change to
 * useSelector each time.
 */
const NO_COLUMNS: readonly string[] = [];
const BY_NAME: SortOrder = { orderBy: "name", orderDirection: "asc" };

const readPreference = (state: State, name: string): unknown => {
  const group = selectDevicePreferences(state)[GROUP];
  return isRecord(group) ? group[name] : undefined;
};

export const selectProductColumns = (state: State): readonly string[] => {
  const columns = readPreference(state, "columns");
  return Array.isArray(columns) ? (columns as readonly string[]) : NO_COLUMNS;
};

export const selectProductSort = (state: State): SortOrder => {
  const sort = readPreference(state, "sort");
  return isRecord(sort) ? (sort as unknown as SortOrder) : BY_NAME;
};
