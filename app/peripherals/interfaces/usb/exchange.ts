import { call, put, type SagaGenerator } from "typed-redux-saga";
import { effectResult } from "../../../core/async/effectResult";
import { type SendOutcome, usb } from "../../../platform/usb";
import { ACTION_NAMES } from "../../deviceManager/constants";
import type { ManagedDevice } from "../../deviceManager/devices";
import { describeFailure, inTime } from "../../deviceManager/effects";
import { type DeviceMessage, JOB_TYPE, type MessageResult } from "../../deviceManager/messages";
import { ErrorCode } from "../../errors/ErrorCode";
import { InterfaceErrors, USBErrors } from "../../errors/groups";
import { INTERFACE_TYPES } from "../../interfaceTypes";
import { deviceConnected, upsertUsbDevice } from "../../state/deviceManager";
import { READ_ATTEMPTS, READ_MESSAGE_LENGTH, READ_MESSAGE_TIMEOUT, WRITE_MESSAGE_TIMEOUT } from "./constants";

// Sends messages to one USB device, and reads its answers.

const { USB } = INTERFACE_TYPES;

type UsbCode = keyof typeof USBErrors.CODES;

const createError = (name: UsbCode, action: keyof typeof ACTION_NAMES, device: ManagedDevice): ErrorCode =>
  new ErrorCode(USBErrors.CODES[name], { action, deviceName: device.name, interface: USB });

const usbIdOf = ({ usbDevice }: ManagedDevice): string => usbDevice?.id ?? "";

/** Notes that people have refused a device, so that further tries of the same messages don't ask them again. */
const refusals = new WeakMap<readonly DeviceMessage[], ErrorCode>();

/** Asks people whether the application may use the device, and waits for as long as they take. */
function* checkUsbPermission(device: ManagedDevice, messages: readonly DeviceMessage[]): SagaGenerator<void> {
  if (device.permission) return;
  const refusal = refusals.get(messages);
  if (refusal) throw refusal;
  const id = usbIdOf(device);
  const answer = yield* call(() => usb.obtainPermission(id));
  if (!answer) throw createError("DEVICE_NOT_FOUND", ACTION_NAMES.PERMISSION, device);
  yield* put(upsertUsbDevice(id, answer));
  if (answer.permission) return;
  const error = createError("PERMISSION_DENIED", ACTION_NAMES.PERMISSION, device);
  refusals.set(messages, error);
  throw error;
}

export function* connect(
  device: ManagedDevice,
  messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<true> {
  const { jobId, jobType, log } = messages[0] ?? { jobId: "TEST_JOB", jobType: "TEST_JOB" };
  const tell = (reason: string) => log?.("USB Connect Failure", { "%error": reason, jobId, jobType });
  const id = usbIdOf(device);
  const { err } = yield* effectResult(function* () {
    yield* checkUsbPermission(device, messages);
    const outcome = yield* inTime(
      milliseconds,
      () => usb.connect(id),
      () => usb.disconnect(id),
    );
    const answer = outcome?.res ?? "CONNECT_FAILED";
    if (answer === "CONNECTED") return;
    tell(outcome ? answer : "RESPONSE_TIMEOUT");
    throw createError(answer, ACTION_NAMES.CONNECT, device);
  });
  if (err) {
    tell(describeFailure(err));
    throw err;
  }
  yield* put(deviceConnected(device, USB));
  return true;
}

/** Reads one piece of an answer. */
function* readPiece(device: ManagedDevice): SagaGenerator<string> {
  const piece = yield* call(() => usb.read(usbIdOf(device), READ_MESSAGE_TIMEOUT, READ_MESSAGE_LENGTH));
  if (piece === undefined) throw createError("READ_FAILED", ACTION_NAMES.READ, device);
  return piece;
}

/** Reads the whole answer. A part left over would be taken for the answer to the next message. */
function* readAll(device: ManagedDevice): SagaGenerator<MessageResult> {
  const data = [yield* readPiece(device)];
  while (data.at(-1)?.length === 2 * READ_MESSAGE_LENGTH) {
    const { res } = yield* effectResult(() => readPiece(device));
    if (!res) break;
    data.push(res);
  }
  return { data, iface: USB };
}

function* retryReadIfInvalid(
  device: ManagedDevice,
  isValid: (piece: string) => boolean,
  { log, jobId, jobType }: DeviceMessage,
): SagaGenerator<MessageResult> {
  for (let reads = 0; reads < READ_ATTEMPTS; reads += 1) {
    const data = yield* readPiece(device);
    if (isValid(data)) return { data: [data], iface: USB };
    log?.("read check failed", { interface: USB, jobId, jobType, data });
  }
  throw createError("READ_FAILED", ACTION_NAMES.READ, device);
}

const read = (device: ManagedDevice, message: DeviceMessage): SagaGenerator<MessageResult> =>
  message.checkValidRead ? retryReadIfInvalid(device, message.checkValidRead, message) : readAll(device);

export function* send(device: ManagedDevice, message: DeviceMessage): SagaGenerator<MessageResult> {
  const { body, log, jobId, jobType, waitForRead } = message;
  const id = usbIdOf(device);
  const outcome = yield* inTime(
    WRITE_MESSAGE_TIMEOUT,
    () => usb.send(id, body, WRITE_MESSAGE_TIMEOUT),
    () => usb.disconnect(id),
  );
  const answer: SendOutcome = outcome?.res ?? "WRITE_FAILED";
  if (answer !== "SEND_COMPLETE") {
    log?.("USB Send Failure", { "%error": answer, jobId, jobType });
    throw createError(answer, ACTION_NAMES.SEND, device);
  }
  if (jobType !== JOB_TYPE.STATUS_CHECK) log?.("send", { interface: USB, jobId, jobType });
  return waitForRead ? yield* read(device, message) : { iface: USB };
}

/** Only connects, and sends nothing: a device that can be connected is there. */
export function* ping(
  device: ManagedDevice,
  messages: readonly DeviceMessage[],
  milliseconds: number,
): SagaGenerator<void> {
  if (!usb.isSupported)
    throw new ErrorCode(InterfaceErrors.CODES.NOT_AVAILABLE, { action: ACTION_NAMES.PING, interface: USB });
  yield* connect(device, messages, milliseconds);
}
