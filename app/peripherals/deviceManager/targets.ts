import { type SagaGenerator, select } from "typed-redux-saga";
import { DEFAULT_INTERFACE_ORDER, type InterfaceKey } from "../interfaceTypes";
import { interfacesByDeviceId } from "../state/devices";
import { type DeviceInterface, getInterface } from "./interfaces";

type Target = readonly [InterfaceKey, DeviceInterface];

/** The desired interfaces, in the order in which a send tries them. For a device, only those that it has. */
export function* getTargetInterfaces(
  desired: readonly InterfaceKey[] = DEFAULT_INTERFACE_ORDER,
  deviceId?: string,
): SagaGenerator<readonly Target[]> {
  const ofDevice = deviceId === undefined ? undefined : yield* select(interfacesByDeviceId, deviceId);
  return DEFAULT_INTERFACE_ORDER.flatMap((key): readonly Target[] => {
    const entry = getInterface(key);
    const isWanted = desired.includes(key) && (ofDevice?.includes(key) ?? true);
    return entry && isWanted ? [[key, entry]] : [];
  });
}
