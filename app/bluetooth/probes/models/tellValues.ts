/*
 * Turns one set of values into a read event for each, addressed to the current probe, so that the
 * store takes them like answers of the device.
 */
import { put, type SagaGenerator, select } from "typed-redux-saga";
import { bleCharacteristicRead } from "../../state/ble";
import { selectCurrentProbe } from "../../state/probeSelectors";
import type { InteractionType } from "../Probe";

/** Stores values that came together one by one, as if the probe had sent each. */
export function* tellValues(values: {
  readonly [Type in InteractionType]?: string;
}): SagaGenerator<void> {
  const { deviceUuid, device } = yield* select(selectCurrentProbe);
  // Without a current probe there are no ids to send the values under.
  if (!deviceUuid || !device) return;
  for (const [type, value] of Object.entries(values)) {
    const place = device.interactions[type as InteractionType];
    // Types for which the probe names no place are skipped.
    if (place)
      yield* put(
        bleCharacteristicRead({
          deviceUuid,
          serviceUuid: place.service,
          characteristicUuid: place.characteristic,
          value,
        }),
      );
  }
}
