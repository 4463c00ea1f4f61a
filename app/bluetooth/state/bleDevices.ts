import type { BleAdvertisement, BleEventType } from "../../platform/bluetoothLowEnergy";

interface BleCharacteristic {
  readonly characteristicUuid: string;
  readonly status?: "WRITING" | undefined;
  /** Hexadecimal text. */
  readonly value?: string | undefined;
}

interface BleService {
  readonly serviceUuid: string;
  readonly characteristics?: Readonly<Record<string, BleCharacteristic>>;
}

/**
 * A device with everything that is known of it. Ids of services and characteristics are in their long form and in lower
 * case.
 */
export interface BleDevice {
  readonly deviceUuid: string;
  readonly name?: string | null | undefined;
  readonly advertisement?: BleAdvertisement | undefined;
  /** The device was already connected when it was found. */
  readonly connected?: boolean | undefined;
  readonly groupId?: string;
  /** The last event of the device's connection. */
  readonly status?: BleEventType;
  /** Missing until the device was asked for its services. */
  readonly services?: Readonly<Record<string, BleService>>;
}

export interface BleDevices {
  readonly devices: Readonly<Record<string, BleDevice>>;
  /** The ids of each group's devices, in the order in which they were found. A device is in one group at most. */
  readonly groups: Readonly<Record<string, readonly string[]>>;
}

type Changes = Omit<BleDevice, "services">;

const without = (list: readonly string[] = [], id: string): readonly string[] =>
  list.filter((entry) => entry !== id);

function getUpdatedGroups(
  { devices, groups }: BleDevices,
  { deviceUuid, groupId }: Changes,
): BleDevices["groups"] {
  const lastGroupId = devices[deviceUuid]?.groupId;
  if (!groupId || groups[groupId]?.includes(deviceUuid)) return groups;
  return {
    ...groups,
    ...(lastGroupId && { [lastGroupId]: without(groups[lastGroupId], deviceUuid) }),
    [groupId]: [...(groups[groupId] ?? []), deviceUuid],
  };
}

export const getStateWithUpdatedDevice = <State extends BleDevices>(
  state: State,
  changes: Changes,
): State => ({
  ...state,
  groups: getUpdatedGroups(state, changes),
  devices: { ...state.devices, [changes.deviceUuid]: { ...state.devices[changes.deviceUuid], ...changes } },
});

/** Adds services to a device. What was known of them stays. */
export function getStateWithUpdatedDeviceServices<State extends BleDevices>(
  state: State,
  changes: Changes,
  services: readonly BleService[],
): State {
  const { deviceUuid } = changes;
  const known = state.devices[deviceUuid]?.services ?? {};
  const updated = services.map((service) => [
    service.serviceUuid,
    { ...known[service.serviceUuid], ...service },
  ]);
  const next = getStateWithUpdatedDevice(state, changes);
  const device = { ...next.devices[deviceUuid], services: { ...known, ...Object.fromEntries(updated) } };
  return { ...next, devices: { ...next.devices, [deviceUuid]: device } };
}

export function getStateWithUpdatedDeviceServiceCharacteristics<State extends BleDevices>(
  state: State,
  changes: Changes,
  serviceUuid: string,
  characteristics: readonly BleCharacteristic[],
): State {
  const known = state.devices[changes.deviceUuid]?.services?.[serviceUuid]?.characteristics ?? {};
  const updated = characteristics.map((characteristic) => [
    characteristic.characteristicUuid,
    { ...known[characteristic.characteristicUuid], ...characteristic },
  ]);
  return getStateWithUpdatedDeviceServices(state, changes, [
    { serviceUuid, characteristics: { ...known, ...Object.fromEntries(updated) } },
  ]);
}

export const isWriting = ({ characteristics = {} }: BleService): boolean =>
  Object.values(characteristics).some(({ status }) => status === "WRITING");

/** Forgets writes without an answer, after the connection has ended. */
export const clearWrites = <State extends BleDevices>(state: State, deviceUuid: string): State =>
  Object.values(state.devices[deviceUuid]?.services ?? {})
    .filter(isWriting)
    .reduce(
      (next, { serviceUuid, characteristics = {} }) =>
        getStateWithUpdatedDeviceServiceCharacteristics(
          next,
          { deviceUuid },
          serviceUuid,
          Object.values(characteristics).map((characteristic) => ({ ...characteristic, status: undefined })),
        ),
      state,
    );

export function removeDevice<State extends BleDevices>(
  state: State,
  { payload: deviceUuid }: { readonly payload: string },
): State {
  const { [deviceUuid]: device, ...devices } = state.devices;
  if (!device) return state;
  const { groupId } = device;
  return {
    ...state,
    devices,
    groups: groupId
      ? { ...state.groups, [groupId]: without(state.groups[groupId], deviceUuid) }
      : state.groups,
  };
}
