import type { DeviceDescription, TypeIds } from "../deviceManager/devices";
import type { DeviceType } from "./DeviceType";
import type { DeviceTypeKey } from "./names";
import { testo } from "./testo";
import { weightScale } from "./weightScale";
import { zebra } from "./zebra";

/** One line for each kind of device. The first that knows a device says how to talk with it. */
export const deviceTypes: Readonly<Partial<Record<DeviceTypeKey, DeviceType>>> = {
  TESTO: testo,
  ZEBRA: zebra,
  WEIGHT_SCALE: weightScale,
};

const allTypes = Object.entries(deviceTypes) as readonly (readonly [DeviceTypeKey, DeviceType])[];

export const getTypeIds = (device: DeviceDescription): TypeIds =>
  Object.fromEntries(
    allTypes.map(([key, { resolver }]) => [key, resolver(device)] as const).filter(([, id]) => id),
  );

/** How to talk with a device. */
export const getDeviceType = ({ typeIds }: { readonly typeIds: TypeIds }): DeviceType | undefined =>
  allTypes.find(([key]) => typeIds[key])?.[1];
