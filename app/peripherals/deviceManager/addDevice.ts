import { put, type SagaGenerator, select } from "typed-redux-saga";
import { newUuid } from "../../core/uuid";
import { getTypeIds } from "../deviceTypes/deviceTypes";
import type { InterfaceKey } from "../interfaceTypes";
import { addDevice as storeDevice, updateDevice } from "../state/deviceManager";
import { devicesWithIntersectingTypeIds } from "../state/devices";
import type { DeviceDescription, ManagedDevice } from "./devices";

const union = <Item>(one: readonly Item[], other: readonly Item[]): readonly Item[] => [
  ...new Set([...one, ...other]),
];

/** Leaves out empty fields, so that they don't overwrite what another source knew. */
const known = (description: DeviceDescription): DeviceDescription =>
  Object.fromEntries(Object.entries(description).filter(([, value]) => value != null));

/**
 * Stores a device that a search, the system or the database has reported. A device that is known already, also from
 * elsewhere, keeps its record. Gives the record, or nothing if it is neither printer, probe nor scale.
 */
export function* addDevice(
  description: DeviceDescription,
  interfaces: readonly InterfaceKey[],
): SagaGenerator<ManagedDevice | undefined> {
  const typeIds = getTypeIds(description);
  if (Object.keys(typeIds).length === 0) return undefined;
  const device = { connected: [], ...known(description), id: newUuid(), typeIds, interfaces };
  const matches = yield* select(devicesWithIntersectingTypeIds, typeIds);
  if (matches.length === 0) {
    yield* put(storeDevice(device));
    return device;
  }
  const merged = matches.map((match) => ({
    ...device,
    id: match.id,
    interfaces: union(match.interfaces, interfaces),
    connected: union(match.connected, device.connected),
    // The location's database and people's choices know a stored printer by its number as it was written there.
    ...(match.databaseId &&
      getTypeIds({ serial: match.serial }).ZEBRA === typeIds.ZEBRA && { serial: match.serial }),
  }));
  for (const record of merged) yield* put(updateDevice(record.id, record));
  return merged.at(-1);
}
