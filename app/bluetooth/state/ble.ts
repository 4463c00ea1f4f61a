/*
 * Holds what is known of the adapter and of each device, down to the values of its
 * characteristics. Requests are actions, and few of them change the state themselves; the
 * platform's events come in as actions of the same name, and the reducer works them in. Discovery
 * fills in a device step by step: finding it, then its services, then their characteristics, to
 * which read events add values. The end of a connection changes the status of the device but
 * doesn't remove it, which takes a separate action. The selectors read this state.
 */
import { createAction, createSelector } from "@reduxjs/toolkit";
import { onError } from "../../core/logging";
import { createReducer } from "../../core/store/createReducer";
import type { State } from "../../core/store/state";
import type { BleDiscovery, BleEventType, BlePayload } from "../../platform/bluetoothLowEnergy";
import { longUuid } from "../../platform/bluetoothLowEnergy/uuids";
import {
  type BleDevice,
  type BleDevices,
  clearWrites,
  getStateWithUpdatedDevice,
  getStateWithUpdatedDeviceServiceCharacteristics,
  getStateWithUpdatedDeviceServices,
  removeDevice,
} from "./bleDevices";

// Bluetooth LE devices in the store. Requests to them are actions, and so are their answers.

interface BleState extends BleDevices {
  /** The last event of the adapter. */
  readonly status: BleEventType | "BLE_UNINITIALIZED";
  readonly deviceDiscovery: { readonly status: BleEventType | "BLE_DISCOVERY_STOPPED" };
  /** Set while the platform can't find out where the device is. Without that, Android finds no devices. */
  readonly locationStatus?: "BLE_LOCATION_UNAVAILABLE" | undefined;
}

/**
 * These three build on each other, so the payload of a request shows how deep it reaches: a
 * device, a service in it or a characteristic in that.
 */
interface OfDevice {
  readonly deviceUuid: string;
}
interface OfService extends OfDevice {
  readonly serviceUuid: string;
}
interface OfCharacteristic extends OfService {
  readonly characteristicUuid: string;
}

/** Reports missing fields: requests are made from parts of a probe's definition, which may lack some. */
const withChecks =
  <Payload extends object>(creator: string, ...fields: readonly (keyof Payload & string)[]) =>
  (payload: Payload) => {
    // Any falsy field counts as missing, so an empty id is reported, and so is a `timeout` or
    // `size` of 0. Several missing fields give a report each.
    for (const field of fields)
      if (!payload[field]) {
        const value = field === "timeout" ? "value (greater than 0)" : "value";
        onError(
          `\`${creator}\` Missing Parameter \`${field}\`, Please include a \`${field}\` key and ${value} in the config object passed to \`${creator}\`.`,
        );
      }
    // The check only reports. The payload goes on as it came, with the field still missing, so
    // whoever handles the action has to cope with that.
    return { payload };
  };

export const initializeBle = createAction("BLE_INITIALIZE");
export const discoverDevices = createAction<BleDiscovery>("BLE_DISCOVER_DEVICES");
export const cancelDeviceDiscovery = createAction("BLE_CANCEL_DEVICE_DISCOVERY");
export const connectToDevice = createAction(
  "BLE_CONNECT_TO_DEVICE",
  withChecks<OfDevice & { readonly timeout: number }>("connectToDevice", "deviceUuid", "timeout"),
);
export const disconnectFromDevice = createAction<OfDevice>("BLE_DISCONNECT_FROM_DEVICE");
export const discoverServices = createAction<OfDevice>("BLE_DISCOVER_SERVICES");
export const discoverCharacteristics = createAction(
  "BLE_DISCOVER_CHARACTERISTICS",
  withChecks<OfService>("discoverCharacteristics", "deviceUuid", "serviceUuid"),
);
export const readCharacteristic = createAction(
  "BLE_START_READ_CHARACTERISTIC",
  withChecks<OfCharacteristic>("readCharacteristic", "deviceUuid", "serviceUuid", "characteristicUuid"),
);

export interface CharacteristicWrite extends OfCharacteristic {
  readonly value: string;
  /** "hex" for hexadecimal text. */
  readonly format?: string | undefined;
  readonly behavior?: string | undefined;
  /** For devices that take each write for a value of its own. */
  readonly isWhole?: boolean;
}
/**
 * The reducer takes only the ids from this and marks the characteristic as WRITING. The written
 * value isn't put into the state, so selectors still give the earlier one until a read event
 * brings another.
 */
export const writeCharacteristic = createAction<CharacteristicWrite>("BLE_START_WRITE_CHARACTERISTIC");
export const setCharacteristicNotification = createAction<
  OfCharacteristic & { readonly enable: 0 | 1; readonly behavior?: string }
>("BLE_START_SET_CHARACTERISTIC_NOTIFY");
export const setMtuSize = createAction(
  "BLE_START_SET_MTU",
  withChecks<OfDevice & { readonly size: number }>("setMtuSize", "deviceUuid", "size"),
);

export const clearDevice = createAction<string>("BLE_CLEAR_DEVICE");
/**
 * Removes the devices of the group and empties it. With devices a, b and c and a group of a and b,
 * only c is left. For an unknown group all devices stay, and an empty group is added.
 */
export const clearDevicesInGroup = createAction<string>("BLE_CLEAR_DEVICES_IN_GROUP");
/**
 * Nothing else in the reducer clears the location status, so a change of the adapter's state alone
 * leaves it set.
 */
export const resetLocationStatus = createAction("BLE_RESET_LOCATION_STATUS");

/** The task that listens to this device has ended. */
export const deviceTaskEnded = createAction("DEVICE_TASK_ENDED", (deviceUuid: string) => ({
  payload: { deviceUuid },
}));

/** An event of the platform, as an action of the same name. */
export type BleAction = { readonly type: string; readonly payload: BlePayload };
/**
 * Creators made from the same type match the same actions, so the reducer can make its own for
 * events that have no exported one.
 */
const told = (type: BleEventType) => createAction<BlePayload>(type);

export const bleFound = told("BLE_FOUND");
export const bleDisconnected = told("BLE_DISCONNECTED");
export const bleCharacteristicRead = told("BLE_READ_CHARACTERISTIC");

const ADAPTER_STATES: readonly BleEventType[] = [
  "BLE_POWERED_ON",
  "BLE_POWERED_OFF",
  "BLE_UNAVAILABLE",
  "BLE_UNSUPPORTED",
  "BLE_UNKNOWN",
  "BLE_RESETTING",
  "BLE_PERMISSION_DENIED",
];
/** Events that end a connection. */
export const END_EVENTS: readonly BleEventType[] = [
  "BLE_DISCONNECTED",
  "BLE_CONNECT_FAILED",
  "BLE_DEVICE_NOT_FOUND",
  "BLE_DEVICE_NOT_CONNECTED",
];
/** Events that answer a request to connect. */
export const CONNECT_ANSWERS: readonly BleEventType[] = [
  "BLE_CONNECTED",
  "BLE_CONNECT_FAILED",
  "BLE_DISCONNECTED",
  "BLE_DEVICE_NOT_FOUND",
];
/**
 * `some` compares with any string, while `includes` on this list would accept only the names of
 * events as its argument.
 */
export const isConnectionOver = (type: string): boolean => END_EVENTS.some((end) => end === type);
/**
 * Failures are here too, or a characteristic whose write has failed would stay marked as WRITING.
 */
const ENDS_OF_WRITE: readonly BleEventType[] = [
  "BLE_WRITE_CHARACTERISTIC",
  "BLE_WRITE_CHARACTERISTIC_FAILED",
  "BLE_CHARACTERISTIC_NOT_FOUND",
  "BLE_SERVICE_NOT_FOUND",
];

const initialState: BleState = {
  status: "BLE_UNINITIALIZED",
  deviceDiscovery: { status: "BLE_DISCOVERY_STOPPED" },
  devices: {},
  groups: {},
};

/** Changes a characteristic. Requests may use short ids, while the platform always uses the long ones. */
const changeCharacteristic = (
  state: BleState,
  { deviceUuid = "", serviceUuid = "", characteristicUuid = "" }: BlePayload,
  changes: { readonly value?: string | undefined } | { readonly status: "WRITING" | undefined },
): BleState =>
  getStateWithUpdatedDeviceServiceCharacteristics(state, { deviceUuid }, longUuid(serviceUuid), [
    { characteristicUuid: longUuid(characteristicUuid), ...changes },
  ]);

export const bleReducer = createReducer(initialState, (builder) => {
  // The adapter has one status at a time, and each of these events replaces the one before.
  for (const status of ADAPTER_STATES) builder.addCase(told(status), (state) => ({ ...state, status }));
  // After a search the status stays BLE_DISCOVERY_FINISHED. It doesn't return to
  // BLE_DISCOVERY_STOPPED, which only stands for the time before the first search.
  for (const status of ["BLE_DISCOVERY_STARTED", "BLE_DISCOVERY_FINISHED"] as const)
    builder.addCase(told(status), (state) => ({ ...state, deviceDiscovery: { status } }));
  // The device takes the event itself as its status, so `isDeviceConnected` is false from then on,
  // and the status still tells how the connection ended. `clearWrites` gets the state that already
  // has this change, so neither update is lost.
  for (const status of END_EVENTS)
    builder.addCase(told(status), (state, { payload: { deviceUuid = "" } }) =>
      clearWrites(getStateWithUpdatedDevice(state, { deviceUuid, status }), deviceUuid),
    );
  // An event without a characteristic names nothing to change, so the state stays the same object.
  for (const type of ENDS_OF_WRITE)
    builder.addCase(told(type), (state, { payload }) =>
      payload.characteristicUuid ? changeCharacteristic(state, payload, { status: undefined }) : state,
    );
  builder
    .addCase(told("BLE_LOCATION_UNAVAILABLE"), (state) => ({
      ...state,
      locationStatus: "BLE_LOCATION_UNAVAILABLE",
    }))
    .addCase(resetLocationStatus, (state) => ({ ...state, locationStatus: undefined }))
    .addCase(bleFound, (state, { payload: { deviceUuid = "", name, advertisement, connected, groupId } }) => {
      // The comparison below drops null and undefined but keeps false. An event with `connected`
      // false and no name therefore changes `connected` and leaves the name alone.
      const found = Object.entries({ name, advertisement, connected, groupId });
      // Not every advertisement has the name, so a known one stays.
      const changes = Object.fromEntries(found.filter(([, value]) => value != null));
      return getStateWithUpdatedDevice(state, { deviceUuid, ...changes });
    })
    .addCase(told("BLE_CONNECTED"), (state, { payload: { deviceUuid = "" } }) =>
      getStateWithUpdatedDevice(state, { deviceUuid, status: "BLE_CONNECTED" }),
    )
    .addCase(
      told("BLE_SERVICE_DISCOVERY_FINISHED"),
      (state, { payload: { deviceUuid = "", services = [] } }) =>
        getStateWithUpdatedDeviceServices(
          state,
          { deviceUuid },
          services.map((serviceUuid) => ({ serviceUuid })),
        ),
    )
    .addCase(told("BLE_CHARACTERISTIC_DISCOVERY_FINISHED"), (state, { payload }) => {
      // The service id is used as it comes, without `longUuid`, as it is the platform's own.
      // Values read later are filed under long ids too, and so meet the entries made here.
      const { deviceUuid = "", serviceUuid = "", characteristics = [] } = payload;
      return getStateWithUpdatedDeviceServiceCharacteristics(
        state,
        { deviceUuid },
        serviceUuid,
        characteristics.map((characteristicUuid) => ({ characteristicUuid })),
      );
    })
    .addCase(bleCharacteristicRead, (state, { payload }) =>
      changeCharacteristic(state, payload, { value: payload.value }),
    )
    .addCase(writeCharacteristic, (state, { payload: { deviceUuid, serviceUuid, characteristicUuid } }) =>
      changeCharacteristic(state, { deviceUuid, serviceUuid, characteristicUuid }, { status: "WRITING" }),
    )
    .addCase(clearDevice, removeDevice)
    .addCase(clearDevicesInGroup, (state, { payload: groupId }) => ({
      ...state,
      devices: Object.fromEntries(
        Object.entries(state.devices).filter(([id]) => !state.groups[groupId]?.includes(id)),
      ),
      groups: { ...state.groups, [groupId]: [] },
    }));
});

/**
 * Adds `ble` to the type of the whole state, which the selectors below rely on. This is only a
 * type: the reducer itself has to be at that key in the store.
 */
declare module "../../core/store/state" {
  interface State {
    readonly ble: BleState;
  }
}

export const selectBleStatus = (state: State): BleState["status"] => state.ble.status;
/**
 * False also before the first event of the adapter, when the status is still BLE_UNINITIALIZED.
 */
export const isBLEPoweredOn = (state: State): boolean => state.ble.status === "BLE_POWERED_ON";
export const selectBleLocationStatus = (state: State): BleState["locationStatus"] => state.ble.locationStatus;
export const selectBleDiscoveryStatus = (state: State): BleState["deviceDiscovery"]["status"] =>
  state.ble.deviceDiscovery.status;

export const selectDevices = (state: State): BleState["devices"] => state.ble.devices;
export const selectBleDevice = (state: State, { deviceUuid }: OfDevice): BleDevice | undefined =>
  state.ble.devices[deviceUuid];
/**
 * False for an unknown device too. The id has to be written just as in the store, since it is
 * looked up as a key.
 */
export const isDeviceConnected = (state: State, deviceUuid: string): boolean =>
  state.ble.devices[deviceUuid]?.status === "BLE_CONNECTED";

/**
 * One shared list for all unknown groups. A new one for each call would be another object each
 * time, and selectors built on `selectGroup` would compute their result again without need.
 */
const nobody: readonly string[] = [];
export const selectGroup = (state: State, groupId: string): readonly string[] =>
  state.ble.groups[groupId] ?? nobody;
/** Makes a selector for each place that uses it, since a selector remembers only its last result. */
export const makeSelectDevicesInGroup = () =>
  createSelector([selectDevices, selectGroup], (devices, group): readonly BleDevice[] =>
    group.flatMap((deviceUuid) => devices[deviceUuid] ?? []),
  );
