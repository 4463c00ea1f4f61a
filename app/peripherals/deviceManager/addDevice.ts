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

/** Leaves out what a source does not know, so that it doesn't overwrite what another one knew. */
const known = (description: DeviceDescription): DeviceDescription =>
  Object.fromEntries(Object.entries(description).filter(([, value]) => value != null));

/**
 * Takes a device in, from wherever it was heard of. One that is known already, by another way or another source, keeps
 * its record. Gives the record, or nothing for what is neither printer, probe nor scale.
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
  }));
  for (const record of merged) yield* put(updateDevice(record.id, record));
  return merged.at(-1);
}
