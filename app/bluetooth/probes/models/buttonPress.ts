import { put, type SagaGenerator, select } from "typed-redux-saga";
import { writeCharacteristic } from "../../state/ble";
import { storeCharacteristicValue } from "../../state/probeActions";
import { currentTempSelector, selectCurrentProbe } from "../../state/probeSelectors";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../constants";
import type { ProbeValue } from "../Probe";

const PROBE_EVENT_BUTTON_PRESS_VALUE = "0100";
const PROBE_EVENT_BUTTON_UNPRESS_VALUE = "0000";

/**
 * Stores the present temperature again with a mark, which tells what has happened at the probe: its button was pressed,
 * or it has settled.
 */
export function* markTemperature(mark: "S" | "Z"): SagaGenerator<void> {
  const { characteristic } = (yield* select(selectCurrentProbe)).device?.interactions.TEMPERATURE ?? {};
  const temperature = yield* select(currentTempSelector);
  if (!characteristic || temperature === null) return;
  const unmarked = String(temperature).replace(/[SZ]$/, "");
  yield* put(storeCharacteristicValue(characteristic, unmarked + mark));
}

/** Records the temperature when the probe's own button is pressed. */
export function* handleButtonPress(value: ProbeValue): SagaGenerator<void> {
  if (value !== PROBE_EVENT_BUTTON_PRESS_VALUE) return;
  yield* markTemperature("S");
  const { deviceUuid, device } = yield* select(selectCurrentProbe);
  const button = device?.interactions.BUTTON_PRESS;
  if (!deviceUuid || !button) return;
  yield* put(
    writeCharacteristic({
      deviceUuid,
      serviceUuid: button.service,
      characteristicUuid: button.characteristic,
      value: PROBE_EVENT_BUTTON_UNPRESS_VALUE,
      format: "hex",
      behavior: CHARACTERISTIC_WRITE_BEHAVIOR.NO_RESPONSE,
    }),
  );
}
