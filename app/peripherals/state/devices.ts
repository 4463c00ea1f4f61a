/*
 * Gives read access to the device manager's state, from interface statuses and waiting tasks to
 * the devices that are known. The lookups build on two base selectors, one for the record of
 * interfaces and one for the record of devices by id, and these hand out the stored objects
 * themselves. Functions that filter build a new array on each call, whereas the two selectors made
 * with `createSelector` reuse their result until their input changes.
 */
import { createSelector } from "@reduxjs/toolkit";
import type { State } from "../../core/store/state";
import { STATUS, type Status } from "../deviceManager/constants";
import type { ManagedDevice, TypeIds } from "../deviceManager/devices";
import type { DeviceManagerTask } from "../deviceManager/tasks";
import type { DeviceTypeKey } from "../deviceTypes/names";
import { DEFAULT_INTERFACE_ORDER, type InterfaceKey } from "../interfaceTypes";
import type { DeviceManagerState } from "./deviceManager";

// Selectors for the state of the device manager.

export const allInterfaces = ({ deviceManager }: State): DeviceManagerState["interfaces"] =>
  deviceManager.interfaces;

/** The state of an interface. Undefined until it was initialised. */
export const interfaceStatus = (state: State, key: InterfaceKey): Status | undefined =>
  allInterfaces(state)[key]?.status;

export const allInterfacesStatus = createSelector(allInterfaces, ({ USB, WiFi, BT, BLE }) => ({
  USB: USB?.status,
  WiFi: WiFi?.status,
  BT: BT?.status,
  BLE: BLE?.status,
}));

/**
 * The result follows `DEFAULT_INTERFACE_ORDER`, not the order in which the interfaces were
 * initialised.
 */
export const interfaceByStatus = (state: State, status: Status): readonly InterfaceKey[] =>
  DEFAULT_INTERFACE_ORDER.filter((key) => interfaceStatus(state, key) === status);

export const interfaceExcludingStatus = (state: State, excluded: Status): readonly InterfaceKey[] =>
  DEFAULT_INTERFACE_ORDER.filter((key) => {
    const status = interfaceStatus(state, key);
    // An interface without a record has no status. Without the first check it would pass as one
    // that differs from the excluded status.
    return status !== undefined && status !== excluded;
  });

export const isDiscoveringStatus = (status?: Status): boolean =>
  status === STATUS.STARTING_DISCOVERY ||
  status === STATUS.DISCOVERING ||
  status === STATUS.STOPPING_DISCOVERY;

export const isInterfaceDiscovering = (state: State, key: InterfaceKey): boolean =>
  isDiscoveringStatus(interfaceStatus(state, key));
/**
 * Differs from the status: the flag stays true while a search sets the status to DISCOVERING, and
 * goes back to false when an initialisation fails.
 */
export const isInterfaceInitialized = (state: State, key: InterfaceKey): boolean =>
  Boolean(allInterfaces(state)[key]?.initialized);

/**
 * Can be false while a single interface searches, since the overall status doesn't change to
 * DISCOVERING during initialisation.
 */
export const isDiscovering = ({ deviceManager }: State): boolean => isDiscoveringStatus(deviceManager.status);

export const selectInterfaceConfig = ({ deviceManager }: State): DeviceManagerState["interfaceConfig"] =>
  deviceManager.interfaceConfig;

/**
 * The lowest priority number comes first, and equal numbers keep the order in which they were
 * added: 2, 1, 2 is held as 1, 2, 2.
 */
export const allTasks = ({ deviceManager }: State): readonly DeviceManagerTask[] => deviceManager.tasks;
export const allInProgressTasks = ({ deviceManager }: State): readonly DeviceManagerTask[] =>
  deviceManager.inProgressTasks;

export const allDevices = ({ deviceManager }: State): DeviceManagerState["devices"] => deviceManager.devices;

const listOfDevices = (state: State): readonly ManagedDevice[] => Object.values(allDevices(state));

export const deviceById = (state: State, id: string): ManagedDevice | undefined => allDevices(state)[id];

export const deviceByUsbId = (state: State, usbId: string): ManagedDevice | undefined =>
  listOfDevices(state).find(({ usbDevice }) => usbDevice?.id === usbId);

export const devicesByTypeId = (state: State, type: DeviceTypeKey): readonly ManagedDevice[] =>
  listOfDevices(state).filter(({ typeIds }) => typeIds[type] !== undefined);

/** The device types for which both have the same identity. If there is one, they are the same physical device. */
export const getDeviceTypeIntersection = (one: TypeIds, other: TypeIds): readonly DeviceTypeKey[] =>
  (Object.keys(one) as DeviceTypeKey[]).filter((type) => one[type] === other[type]);

/**
 * Compares the types named in the argument, so an empty record finds no device.
 */
export const devicesWithIntersectingTypeIds = (state: State, typeIds: TypeIds): readonly ManagedDevice[] =>
  listOfDevices(state).filter((device) => getDeviceTypeIntersection(typeIds, device.typeIds).length > 0);

export const deviceIsPaired = (state: State, id: string): boolean => Boolean(deviceById(state, id)?.isPaired);

export const deviceConnectedOnInterface = (state: State, id: string, key: InterfaceKey): boolean =>
  Boolean(deviceById(state, id)?.connected.includes(key));

/**
 * Undefined stands for an unknown device, an empty list for a known one without interfaces.
 */
export const interfacesByDeviceId = (state: State, id: string): readonly InterfaceKey[] | undefined =>
  deviceById(state, id)?.interfaces;

/** Whether something is plugged in that Android doesn't let the application use. */
export const selectUnauthorizedUsbDevice = createSelector(
  ({ deviceManager }: State) => deviceManager.usb.devices,
  (devices) => Object.values(devices).some(({ permission }) => permission === false),
);
