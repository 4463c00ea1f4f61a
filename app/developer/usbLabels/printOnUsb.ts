import { call, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { inTime } from "../../peripherals/deviceManager/effects";
import { usb } from "../../platform/usb";
import { getTestLabelCommand, type TestLabelName } from "./testLabels";

// In milliseconds.
const LONGEST_WAIT = 2000;
const SEND_TIMEOUT = 500;

/** In bytes. */
const ANSWER_LENGTH = 1024;

function* print(name: TestLabelName): SagaGenerator<void> {
  const attached = yield* inTime(
    LONGEST_WAIT,
    () => usb.getAttachedDevices(),
    () => undefined,
  );
  const [device] = attached?.res ?? [];
  if (!device) return;
  const { id, permission } = device;
  // Without a time limit, since a person has to answer.
  if (!permission) yield* call(() => usb.obtainPermission(id));
  const disconnect = () => usb.disconnect(id);
  const connected = yield* inTime(LONGEST_WAIT, () => usb.connect(id), disconnect);
  if (connected?.res !== "CONNECTED") return;
  const command = getTestLabelCommand(name);
  const sent = yield* inTime(LONGEST_WAIT, () => usb.send(id, command, SEND_TIMEOUT), disconnect);
  // An answer that nobody reads would be taken for that to the next request.
  if (sent?.res === "SEND_COMPLETE") yield* call(() => usb.read(id, LONGEST_WAIT, ANSWER_LENGTH));
}

/** Prints on the first USB device, whatever it is, without the device manager and its queue. Failures are ignored. */
export function* printOnUsb(name: TestLabelName): SagaGenerator<void> {
  yield* effectResult(() => print(name));
}
