/*
 * Turns the stored devices into sorted rows for the list. The selector is memoised: while the
 * devices stay the same it returns the same array, so useSelector sees no change.
 */
import { createSelector } from "@reduxjs/toolkit";
import type { ManagedDevice } from "../../../peripherals/deviceManager/devices";
import type { DeviceTypeKey } from "../../../peripherals/deviceTypes/names";
import { allDevices } from "../../../peripherals/state/devices";

/**
 * Keeps the keys of typeIds and drops the ids behind them.
 */
const toRow = ({ id, name, typeIds, interfaces, connected, printerStatus }: ManagedDevice) => ({
  id,
  name,
  types: Object.keys(typeIds) as readonly DeviceTypeKey[],
  isConnected: connected.length > 0,
  interfaces,
  connected,
  status: printerStatus,
});

export type DeviceRowData = ReturnType<typeof toRow>;

/**
 * Names count only when the joined types are equal, as 0 is falsy. A missing name compares as
 * empty text and comes first.
 */
const compareRows = (one: DeviceRowData, other: DeviceRowData): number =>
  one.types.join().localeCompare(other.types.join()) || (one.name ?? "").localeCompare(other.name ?? "");

/** Sorted by kind, and then by name. */
export const selectDeviceRows = createSelector(allDevices, (devices) =>
  Object.values(devices).map(toRow).toSorted(compareRows),
);
