import { call, join, race, type SagaGenerator, select, spawn, take } from "typed-redux-saga";
import type { State } from "../../core/store/state";
import { getTypeIds } from "../deviceTypes/deviceTypes";
import { DEFAULT_INTERFACE_ORDER, type InterfaceKey } from "../interfaceTypes";
import { addDevice, updateDevice } from "../state/deviceManager";
import { allDevices, getDeviceTypeIntersection } from "../state/devices";
import type { DeviceDescription, ManagedDevice } from "./devices";
import { startDiscovery } from "./discovery";

/** Milliseconds. */
const IDENTIFY_DEVICE_SINGLE_INTERFACE_TIMEOUT = 5000;

interface Search {
  readonly desiredInterfaceKeys?: readonly InterfaceKey[];
  /** A further condition that the device has to meet. */
  readonly returnCondition?: (device: ManagedDevice) => boolean;
}

function* waitFor(find: (state: State) => ManagedDevice | undefined): SagaGenerator<ManagedDevice> {
  for (;;) {
    const device = yield* select(find);
    if (device) return device;
    yield* take([addDevice, updateDevice]);
  }
}

/** The device manager's own record of a device. If there is none yet, the device is looked for. */
export function* identifyDevice(
  wanted: DeviceDescription & { readonly id?: string },
  { desiredInterfaceKeys = DEFAULT_INTERFACE_ORDER, returnCondition = () => true }: Search = {},
): SagaGenerator<ManagedDevice | undefined> {
  const typeIds = getTypeIds(wanted);
  const find = (state: State) =>
    Object.values(allDevices(state)).find(
      (device) =>
        (device.id === wanted.id || getDeviceTypeIntersection(typeIds, device.typeIds).length > 0) &&
        returnCondition(device),
    );
  const known = yield* select(find);
  if (known) return known;
  const timeout = IDENTIFY_DEVICE_SINGLE_INTERFACE_TIMEOUT * desiredInterfaceKeys.length;
  // Spawned, so that the search goes on to its end: others may wait for that.
  const search = yield* spawn(startDiscovery, { interfaces: desiredInterfaceKeys, timeout });
  const { found } = yield* race({ found: call(waitFor, find), isOver: join(search) });
  return found;
}
