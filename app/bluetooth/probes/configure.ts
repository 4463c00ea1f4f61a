/*
 * Works through a model's configuration steps one after another, and each step has ended before
 * the next starts. The unit is settled once at the beginning and handed to each write step, which
 * makes its value from it. Errors aren't caught here, so one that is thrown ends the remaining
 * steps and reaches the caller.
 */
import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { pause } from "../../core/async/pause";
import type { UnitType } from "../../listEngine/measurement";
import { setMtuSize, writeCharacteristic } from "../state/ble";
import { turnOnManualReading } from "../state/probeActions";
import { currentItemSelector, selectCurrentTemperatureType } from "../state/probeSelectors";
import { CHARACTERISTIC_WRITE_BEHAVIOR } from "./constants";
import type { Probe, WriteStep } from "./Probe";
import { readFrom, request } from "./requests";

const { DEFAULT } = CHARACTERISTIC_WRITE_BEHAVIOR;

/** A letter in the form in which probes send it. */
const hexOfFirst = (text: string): string => (text.codePointAt(0) ?? 0).toString(16);

function* write(probe: Probe, step: WriteStep, value: string): SagaGenerator<void> {
  const { deviceUuid } = probe;
  const { service, characteristic, behavior = DEFAULT, format } = step;
  const action = writeCharacteristic({
    deviceUuid,
    serviceUuid: service,
    characteristicUuid: characteristic,
    behavior,
    value,
    ...(format && { format }),
  });
  // Any other behavior is only dispatched, so the next step starts without knowing whether the
  // value has arrived.
  if (behavior !== DEFAULT) yield* put(action);
  else
    yield* request(
      probe,
      action,
      ["BLE_WRITE_CHARACTERISTIC", "BLE_WRITE_CHARACTERISTIC_FAILED", "BLE_DISCONNECTED"],
      `Unable to write value ${value} to characteristic ${characteristic} on device ${deviceUuid}`,
    );
}

/** Sets up a connected probe as its model needs it, in the unit of the item that is measured. */
export function* configure(probe: Probe): SagaGenerator<void> {
  const item = yield* select(currentItemSelector);
  // The unit chosen for the app counts only if the item has none of its own.
  const unit = (item?.itemTemplate?.unit ?? (yield* select(selectCurrentTemperatureType))) as UnitType;
  /** Milliseconds to wait before the first write. */
  let delay = 0;
  let hasWaited = false;
  // A CONNECT_DELAY matches no branch, as it has been dealt with before connecting. A
  // CONFIGURATION_DELAY affects only the writes that come after it in the list.
  for (const step of probe.device?.configurations ?? []) {
    if (step.type === "CONFIGURATION_DELAY") delay = step.payload.delay;
    else if (step.type === "TURN_ON_MANUAL_READING") yield* put(turnOnManualReading());
    else if (step.type === "SET_MTU")
      yield* request(
        probe,
        setMtuSize({ deviceUuid: probe.deviceUuid, size: step.payload.size }),
        ["BLE_SET_MTU", "BLE_SET_MTU_FAILED", "BLE_DISCONNECTED"],
        "Unable to set MTU size on the device",
      );
    else if (step.type === undefined) {
      const value = step.getPayload(unit);
      if (step.readBeforeWrite) {
        const present = yield* readFrom(probe, step);
        // The present value may be the text or the code of its letter: for "F", both "F" and "46"
        // skip the write.
        if (present === value || present === hexOfFirst(value)) continue;
      }
      // Waits once, before the first write that is really made. Steps skipped above don't use up
      // the wait.
      if (delay > 0 && !hasWaited) {
        hasWaited = true;
        yield* call(pause, delay);
      }
      yield* write(probe, step, value);
    }
  }
}
