/*
 * Turns what the current probe sends into stored values, and carries requests out on it. Each
 * direction has its own channel and finishes one action before it takes the next. The
 * configuration of the device decides how a value is parsed and which requests do anything. The
 * two meet when a probe reports that it is sleeping, since that value becomes a request to
 * disconnect.
 */
import { buffers } from "redux-saga";
import { actionChannel, call, put, type SagaGenerator, select, take } from "typed-redux-saga";
import { rawValue } from "../../peripherals/hexText";
import { type HistoryType, PROBE_INTERACTION_HISTORY_TYPES } from "../probes/constants";
import type { Probe, ProbeDeviceConfig, ProbeValue } from "../probes/Probe";
import { type BleAction, bleCharacteristicRead, type bleDisconnected } from "../state/ble";
import {
  pushInteractionValueToHistory,
  removeCurrentProbe,
  storeCharacteristicValue,
  triggerProbeAction,
  updateConnectAttemptFlag,
  updatePeriodicFlag,
  updateTemperatureType,
} from "../state/probeActions";
import { configurationFlagSelector, selectCurrentProbe } from "../state/probeSelectors";

// Handles the values of the current probe, and requests to it.

export function* probeDisconnectionHandler({
  payload,
}: ReturnType<typeof bleDisconnected>): SagaGenerator<void> {
  // The flag is cleared and the search allowed again whichever device was lost, but only the loss
  // of the current probe removes it.
  yield* put(updateConnectAttemptFlag(false));
  const { deviceUuid } = yield* select(selectCurrentProbe);
  if (payload.deviceUuid === deviceUuid) yield* put(removeCurrentProbe());
  yield* put(updatePeriodicFlag(true));
}

const historyTypes = Object.keys(PROBE_INTERACTION_HISTORY_TYPES) as readonly HistoryType[];
const findHistoryType = ({ interactions }: ProbeDeviceConfig, id: string): HistoryType | undefined =>
  historyTypes.find((type) => interactions[type]?.characteristic === id);

function* handleValue({ payload }: BleAction): SagaGenerator<void> {
  // The probe is looked up when the value's turn comes, so values still waiting from a former
  // probe are dropped.
  const { deviceUuid, device } = yield* select(selectCurrentProbe);
  if (!device || payload.deviceUuid !== deviceUuid) return;
  const id = payload.characteristicUuid?.toLowerCase() ?? "";
  const { parseValue = rawValue, customHandler } = device.characteristics[id] ?? {};
  const value = (yield* call(parseValue, payload.value ?? "")) as ProbeValue | undefined;
  // Only undefined means that there is nothing to store. Values such as 0 go on.
  if (value === undefined) return;
  if (String(value).toLowerCase().includes("sleeping")) {
    yield* put(triggerProbeAction("disconnect"));
    return;
  }
  const historyType = findHistoryType(device, id);
  // The history comes first: `storeCharacteristicValue` sets off the checks in
  // `probeStabilization`, which expect this reading at the head of the history.
  if (historyType) yield* put(pushInteractionValueToHistory(historyType, value));
  yield* put(storeCharacteristicValue(id, value));
  if (customHandler) yield* customHandler(value);
}

/** Handles the values one by one, in the order in which they came. */
export function* probeCharacteristicNotificationHandler(): SagaGenerator<void> {
  const values = yield* actionChannel<BleAction>(bleCharacteristicRead.type, buffers.expanding(1));
  for (;;) yield* handleValue(yield* take(values));
}

type ProbeRequest = ReturnType<typeof triggerProbeAction | typeof updateTemperatureType>;

function* perform(request: ProbeRequest): SagaGenerator<void> {
  const { deviceUuid, device } = yield* select(selectCurrentProbe);
  if (!deviceUuid) return;
  const probe: Probe = { deviceUuid, device };
  // An action that the device lacks is undefined, and `?? []` then gives `yield*` an empty list,
  // so the request passes without effect.
  const { changeTemperatureDisplay, unlockTemperature, disconnect } = device?.actions ?? {};
  if (updateTemperatureType.match(request)) {
    // During the set-up, `configure` writes the unit.
    if (!(yield* select(configurationFlagSelector)))
      yield* changeTemperatureDisplay?.(probe, request.payload) ?? [];
  } else yield* { unlockTemperature, disconnect }[request.payload.name]?.(probe) ?? [];
}

export function* probeActionHandler(): SagaGenerator<void> {
  const requests = yield* actionChannel<ProbeRequest>(
    [triggerProbeAction.type, updateTemperatureType.type],
    buffers.expanding(1),
  );
  for (;;) yield* perform(yield* take(requests));
}
