import { createAction } from "@reduxjs/toolkit";
import type { Outcome } from "../../core/async/effectResult";
import { NETWORK_STATUS } from "../../core/constants";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { mergeDeep } from "../../core/records/mergeDeep";
import { createReducer } from "../../core/store/createReducer";
import { updateSyncItem } from "../../state/syncInfo";
import { STATUS, type Status } from "../deviceManager/constants";
import type { DeviceDescription, ManagedDevice } from "../deviceManager/devices";
import type { DiscoveryConfig } from "../deviceManager/interfaces";
import type { DeviceManagerTask } from "../deviceManager/tasks";
import { INTERFACE_TYPES, type InterfaceKey } from "../interfaceTypes";
import { isOff, isSilent, PrinterStatus } from "../printers/PrinterStatus";

interface InterfaceRecord {
  readonly status: Status;
  readonly initialized: boolean;
  /** Why the interface can't be used. */
  readonly error?: unknown;
}

/** A developer's own settings, in place of those of each send. */
interface InterfaceConfig {
  /** Milliseconds. */
  readonly connectTimeout?: number;
  readonly connectRetries?: number;
}

/** A plugged-in USB device, as the system describes it. `permission` is missing until people have answered. */
interface UsbDevice {
  readonly permission?: boolean | null;
}

export interface DeviceManagerState {
  readonly status: Status;
  /** The waiting tasks, in the order in which they will run. */
  readonly tasks: readonly DeviceManagerTask[];
  readonly inProgressTasks: readonly DeviceManagerTask[];
  readonly interfaces: Readonly<Partial<Record<InterfaceKey, InterfaceRecord>>>;
  readonly devices: Readonly<Record<string, ManagedDevice>>;
  readonly interfaceConfig: Readonly<Partial<Record<InterfaceKey, InterfaceConfig | null>>>;
  readonly usb: { readonly devices: Readonly<Record<string, UsbDevice>> };
}

declare module "../../core/store/state" {
  interface State {
    readonly deviceManager: DeviceManagerState;
  }
}

// Actions for the queue of tasks.

export const addTask = createAction<DeviceManagerTask>("ADD_TASK");
export const processTaskQueue = createAction("PROCESS_TASK_QUEUE");
/** Marks tasks as started, by their ids. */
export const processTasks = createAction<readonly string[]>("PROCESS_TASKS");
export const taskCompleted = createAction("TASK_COMPLETED", (taskId: string, data?: Outcome) => ({
  payload: { taskId, data },
}));
/** Drops the tasks that have not begun. */
export const clearTasks = createAction("CLEAR_TASKS");

// Actions for the search for devices.

export interface DiscoveryRequest {
  /** Milliseconds for all interfaces together. */
  readonly timeout?: number;
  /** The interfaces to search on; by default all. */
  readonly interfaces?: readonly InterfaceKey[];
  /** Waits for an equal search that is still in the queue, in place of adding this one. */
  readonly useExisting?: boolean;
  readonly config?: DiscoveryConfig;
}

const forDiscovery = (
  timeout?: DiscoveryRequest["timeout"],
  interfaces?: DiscoveryRequest["interfaces"],
  useExisting?: DiscoveryRequest["useExisting"],
  config?: DiscoveryRequest["config"],
): { payload: DiscoveryRequest } => ({ payload: { timeout, interfaces, useExisting, config } });

export const startDiscovery = createAction("START_DISCOVERY", forDiscovery);
/** Like `startDiscovery`, but a newer search ends the one before. */
export const refreshDevices = createAction("REFRESH_DEVICES", forDiscovery);
export const discoveryStarted = createAction("DISCOVERY_STARTED");
export const discoveryFinished = createAction("DISCOVERY_FINISHED");
const discoveryFailed = createAction("DISCOVERY_FAILED");
export const interfaceDiscoveryStarted = createAction<InterfaceKey>("INTERFACE_DISCOVERY_STARTED");
export const interfaceDiscoveryFinished = createAction<InterfaceKey>("INTERFACE_DISCOVERY_FINISHED");
const interfaceDiscoveryFailed = createAction<InterfaceKey>("INTERFACE_DISCOVERY_FAILED");
/** Says that an interface can't search, for callers that wait for its search. */
export const interfaceUnavailable = createAction<InterfaceKey>("INTERFACE_UNAVAILABLE");

// Actions for the initialisation of interfaces.

/** Takes the interfaces that are wanted: all if not given. */
export const init = createAction<readonly InterfaceKey[] | undefined>("INIT");
export const initStarted = createAction("INIT_STARTED");
export const initFinished = createAction("INIT_FINISHED");
export const initFailed = createAction<unknown>("INIT_FAILED");
export const initInterfaceStarted = createAction<InterfaceKey>("INIT_INTERFACE_STARTED");
export const initInterfaceFinished = createAction<InterfaceKey>("INIT_INTERFACE_FINISHED");
export const initInterfaceFailed = createAction(
  "INIT_INTERFACE_FAILED",
  (key: InterfaceKey, error: unknown) => ({ payload: { key, error } }),
);
export const changeInterfaceConfig = createAction(
  "CHANGE_INTERFACE_CONFIG",
  (key: InterfaceKey, config: InterfaceConfig | null) => ({ payload: { key, config } }),
);

// Actions for single devices.

export const addDevice = createAction<ManagedDevice>("ADD_DEVICE");
/** Records inside are merged too; lists are replaced. */
export const updateDevice = createAction("UPDATE_DEVICE", (id: string, device: Partial<ManagedDevice>) => ({
  payload: { id, device },
}));
export const updateInterfaces = createAction(
  "UPDATE_INTERFACES",
  (id: string, interfaces: readonly InterfaceKey[]) => ({ payload: { id, interfaces } }),
);
export const removeInterface = createAction("REMOVE_INTERFACE", (id: string, key: InterfaceKey) => ({
  payload: { id, key },
}));
export const deviceConnected = createAction(
  "DEVICE_CONNECTED",
  (device: ManagedDevice, iface: InterfaceKey) => ({ payload: { device, iface } }),
);
export const deviceDisconnected = createAction(
  "DEVICE_DISCONNECTED",
  (device: ManagedDevice, interfaces: readonly InterfaceKey[]) => ({ payload: { device, interfaces } }),
);
/** A known device has answered from another address. */
export const ipAddressChanged = createAction(
  "IP_ADDRESS_CHANGED",
  (device: DeviceDescription, ipAddress: string) => ({ payload: { device, ipAddress } }),
);
export const upsertUsbDevice = createAction("UPSERT_USB_DEVICE", (id: string, device: UsbDevice) => ({
  payload: { id, device },
}));

const initialState: DeviceManagerState = {
  status: STATUS.UNINITIALIZED,
  tasks: [],
  inProgressTasks: [],
  interfaces: {},
  devices: {},
  interfaceConfig: { WiFi: null, BT: null },
  usb: { devices: {} },
};

export const isGettingReady = (status: Status): boolean =>
  status === STATUS.UNINITIALIZED || status === STATUS.INITIALIZING;

const withInterface = (
  state: DeviceManagerState,
  key: InterfaceKey,
  changes: Partial<InterfaceRecord>,
): DeviceManagerState => {
  const record = state.interfaces[key] ?? { status: STATUS.UNINITIALIZED, initialized: false };
  return { ...state, interfaces: { ...state.interfaces, [key]: { ...record, ...changes } } };
};

/** An interface that was switched off while it searched stays as it is. */
const withoutDiscovery = (
  state: DeviceManagerState,
  { payload: key }: { readonly payload: InterfaceKey },
): DeviceManagerState =>
  state.interfaces[key]?.status === STATUS.UNAVAILABLE
    ? state
    : withInterface(state, key, { status: STATUS.WAITING });

const withDevice = (
  state: DeviceManagerState,
  id: string,
  change: (device: ManagedDevice) => Partial<ManagedDevice>,
): DeviceManagerState => {
  const device = state.devices[id];
  return device ? { ...state, devices: { ...state.devices, [id]: { ...device, ...change(device) } } } : state;
};

/** Lines in the network are lost with it, and whoever hasn't answered may only have been out of reach. */
const afterNetworkChange =
  (isInNetwork: boolean) =>
  (device: ManagedDevice): Partial<ManagedDevice> => ({
    connected: device.connected.filter((key) => isInNetwork || key !== INTERFACE_TYPES.WIFI),
    ...(isOff(device) && { printerStatus: PrinterStatus.UNKNOWN }),
  });

export const deviceManagerReducer = createReducer<DeviceManagerState>(initialState, (builder) => {
  const setStatus = (status: Status) => (state: DeviceManagerState) => ({ ...state, status });
  /** Keeps the status while the interfaces are made ready: a search must not hide it from whoever waits for that. */
  const setWhenReady = (status: Status) => (state: DeviceManagerState) =>
    isGettingReady(state.status) ? state : { ...state, status };
  builder
    .addCase(addTask, (state, { payload: task }) => ({
      ...state,
      tasks: [...state.tasks, task].toSorted((one, other) => one.priority - other.priority),
    }))
    .addCase(processTasks, (state, { payload: ids }) => ({
      ...state,
      tasks: state.tasks.filter(({ id }) => !ids.includes(id)),
      inProgressTasks: [...state.inProgressTasks, ...state.tasks.filter(({ id }) => ids.includes(id))],
    }))
    .addCase(taskCompleted, (state, { payload: { taskId } }) => ({
      ...state,
      inProgressTasks: state.inProgressTasks.filter(({ id }) => id !== taskId),
    }))
    .addCase(clearTasks, (state) => ({ ...state, tasks: [] }))

    .addCase(discoveryStarted, setWhenReady(STATUS.DISCOVERING))
    .addCase(discoveryFinished, setWhenReady(STATUS.WAITING))
    .addCase(discoveryFailed, setWhenReady(STATUS.WAITING))
    .addCase(interfaceDiscoveryStarted, (state, { payload: key }) =>
      withInterface(state, key, { status: STATUS.DISCOVERING }),
    )
    .addCase(interfaceDiscoveryFinished, withoutDiscovery)
    .addCase(interfaceDiscoveryFailed, withoutDiscovery)

    .addCase(initStarted, setStatus(STATUS.INITIALIZING))
    .addCase(initFinished, setStatus(STATUS.WAITING))
    .addCase(initFailed, setStatus(STATUS.UNAVAILABLE))
    .addCase(initInterfaceStarted, (state, { payload: key }) =>
      withInterface(state, key, { status: STATUS.INITIALIZING }),
    )
    .addCase(initInterfaceFinished, (state, { payload: key }) =>
      withInterface(state, key, { status: STATUS.WAITING, initialized: true, error: undefined }),
    )
    .addCase(initInterfaceFailed, (state, { payload: { key, error } }) =>
      withInterface(state, key, { status: STATUS.UNAVAILABLE, initialized: false, error }),
    )
    .addCase(changeInterfaceConfig, (state, { payload: { key, config } }) => ({
      ...state,
      interfaceConfig: { ...state.interfaceConfig, [key]: config },
    }))

    .addCase(addDevice, (state, { payload: device }) => ({
      ...state,
      devices: { ...state.devices, [device.id]: device },
    }))
    .addCase(updateDevice, (state, { payload: { id, device: changes } }) => {
      const known = state.devices[id];
      const device = {
        ...mergeDeep(known ?? { typeIds: {}, interfaces: [], connected: [] }, changes),
        id,
        // Nobody prints in its place any more.
        ...(known?.standIns && !isSilent(changes) && { standIns: undefined }),
      };
      // A search finds the same devices again and again.
      return isDeepEqual(known, device) ? state : { ...state, devices: { ...state.devices, [id]: device } };
    })
    .addCase(updateSyncItem, (state, { payload: { key, value } }) => {
      if (key !== "connectivityStatus") return state;
      const change = afterNetworkChange(value === NETWORK_STATUS.WIFI);
      return Object.keys(state.devices).reduce((next, id) => withDevice(next, id, change), state);
    })
    .addCase(updateInterfaces, (state, { payload: { id, interfaces } }) =>
      withDevice(state, id, () => ({ interfaces })),
    )
    .addCase(removeInterface, (state, { payload: { id, key } }) =>
      withDevice(state, id, ({ interfaces, connected }) => ({
        interfaces: interfaces.filter((other) => other !== key),
        connected: connected.filter((other) => other !== key),
      })),
    )
    // These two actions come with every send. The state stays the same object unless something has changed.
    .addCase(deviceConnected, (state, { payload: { device, iface } }) =>
      state.devices[device.id]?.connected.includes(iface)
        ? state
        : withDevice(state, device.id, ({ connected }) => ({ connected: [...connected, iface] })),
    )
    .addCase(deviceDisconnected, (state, { payload: { device, interfaces } }) =>
      state.devices[device.id]?.connected.some((key) => interfaces.includes(key))
        ? withDevice(state, device.id, ({ connected }) => ({
            connected: connected.filter((key) => !interfaces.includes(key)),
          }))
        : state,
    )
    .addCase(upsertUsbDevice, (state, { payload: { id, device } }) => ({
      ...state,
      usb: mergeDeep(state.usb, { devices: { [id]: device } }),
    }));
});
