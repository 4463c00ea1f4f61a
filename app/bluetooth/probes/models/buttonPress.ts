import { put, type SagaGenerator, select } from "typed-redux-saga";
import { writeCharacteristic } from "../../state/ble";
import { storeCharacteristicValue } from "../../state/probeActions";
import { currentTempSelector, selectCurrentProbe } from "../../state/probeSelectors";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "../constants";
import type { ProbeValue } from "../Probe";

const PROBE_EVENT_BUTTON_PRESS_VALUE = "0100";
const PROBE_EVENT_BUTTON_UNPRESS_VALUE = "0000";

/** Tells once more what the probe says now, as something that happened at the probe. */
export function* markTemperature(mark: "S" | "Z"): SagaGenerator<void> {
  const { characteristic } = (yield* select(selectCurrentProbe)).device?.interactions.TEMPERATURE ?? {};
  const temperature = yield* select(currentTempSelector);
  if (!characteristic || temperature === null) return;
  const unmarked = String(temperature).replace(/[SZ]$/, "");
  yield* put(storeCharacteristicValue(characteristic, unmarked + mark));
}

/** The probe's own button records what it says. */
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
