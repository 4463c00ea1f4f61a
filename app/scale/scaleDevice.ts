/*
 * Picks the scale to use from the devices in the state, where a USB connection decides between
 * several.
 */
import type { State } from "../core/store/state";
import type { ManagedDevice } from "../peripherals/deviceManager/devices";
import { INTERFACE_TYPES } from "../peripherals/interfaceTypes";
import { devicesByTypeId } from "../peripherals/state/devices";

export const isPluggedIn = ({ connected }: ManagedDevice): boolean => connected.includes(INTERFACE_TYPES.USB);

/** Prefers a scale that is plugged in to one that was. */
export const selectUsbScaleDevice = (state: State): ManagedDevice | undefined => {
  const scales = devicesByTypeId(state, "WEIGHT_SCALE");
  // With A unplugged and B plugged in, B wins; with both unplugged, A.
  return scales.find(isPluggedIn) ?? scales[0];
};
