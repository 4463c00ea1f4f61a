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

/** All that is known of a device. Ids of services and characteristics are long and in lower case. */
export interface BleDevice {
  readonly deviceUuid: string;
  readonly name?: string | null | undefined;
  readonly advertisement?: BleAdvertisement | undefined;
  /** It was connected when it was found. */
  readonly connected?: boolean | undefined;
  readonly groupId?: string;
  /** What its connection told last. */
  readonly status?: BleEventType;
  /** Missing until somebody has asked for them. */
  readonly services?: Readonly<Record<string, BleService>>;
}

export interface BleDevices {
  readonly devices: Readonly<Record<string, BleDevice>>;
  /** The devices of each group, in the order in which they came. A device is in one at most. */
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

/** What a service had before stays. */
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

/** Nobody will tell how these writes end. */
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
