import { buffers, type EventChannel, eventChannel } from "redux-saga";
import { type SagaGenerator, take } from "typed-redux-saga";
import { within } from "../../../core/async/within";
import {
  type BleEvent,
  type BleEventType,
  bleChannelOf,
  bluetoothLowEnergy,
} from "../../../platform/bluetoothLowEnergy";
import type { ACTION_NAMES } from "../../deviceManager/constants";
import type { ManagedDevice } from "../../deviceManager/devices";
import { ErrorCode } from "../../errors/ErrorCode";
import { BLEErrors } from "../../errors/groups";

/** The events of a device, in their order. */
export type BleEvents = EventChannel<BleEvent>;

/** Runs some work with a device, and gives it the device's events. */
export function* withEvents<Result>(
  { bleDeviceUuid = "" }: ManagedDevice,
  work: (events: BleEvents) => SagaGenerator<Result>,
): SagaGenerator<Result> {
  const events: BleEvents = eventChannel(
    (emit) => bluetoothLowEnergy.subscribe(bleChannelOf(bleDeviceUuid), emit),
    buffers.expanding(),
  );
  try {
    return yield* work(events);
  } finally {
    events.close();
  }
}

const FAILURE = /_(FAILED|NOT_FOUND|NOT_CONNECTED|DISCONNECTED|MISSING_PARAMETER)$/;

function* takeAnswer(events: BleEvents, hopedFor: BleEventType): SagaGenerator<BleEvent> {
  for (;;) {
    const event = yield* take(events);
    if (event.type === hopedFor || FAILURE.test(event.type)) return event;
  }
}

type BleCode = keyof typeof BLEErrors.CODES;

interface Expectation {
  readonly answer: BleEventType;
  /** The time limit. Without it, the wait has no end. */
  readonly milliseconds?: number;
  readonly action: keyof typeof ACTION_NAMES;
  /** The error when another answer comes. */
  readonly failure: BleCode;
  /** The error when no answer comes, if it is another one. */
  readonly silence?: BleCode;
}

/** Waits for the answer to the last request. */
export function* expectAnswer(
  device: ManagedDevice,
  events: BleEvents,
  { answer, milliseconds, action, failure, silence = failure }: Expectation,
): SagaGenerator<BleEvent> {
  const listen = () => takeAnswer(events, answer);
  const event = yield* milliseconds === undefined ? listen() : within(milliseconds, listen);
  if (event?.type === answer) return event;
  const { parameter, error: why = "RESPONSE_TIMEOUT" } = event?.payload ?? {};
  const code =
    event?.type === "BLE_DEVICE_NOT_FOUND"
      ? "DEVICE_NOT_FOUND"
      : event?.type === "BLE_MISSING_PARAMETER"
        ? "MISSING_PARAMS"
        : event
          ? failure
          : silence;
  throw new ErrorCode(BLEErrors.CODES[code], {
    action,
    deviceName: device.name,
    discovery: "services",
    params: [parameter],
    why,
  });
}
