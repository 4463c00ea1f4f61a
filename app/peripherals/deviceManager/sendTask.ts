import { call, put, type SagaGenerator, select } from "typed-redux-saga";
import { effectResult, type Step } from "../../core/async/effectResult";
import { pause } from "../../core/async/pause";
import { logDeviceManager } from "../../core/logging";
import { nowInSeconds } from "../../core/time";
import { ErrorCode } from "../errors/ErrorCode";
import { CoreErrors } from "../errors/groups";
import { INTERFACE_TYPES, type InterfaceKey } from "../interfaceTypes";
import { deviceDisconnected } from "../state/deviceManager";
import { deviceById, selectInterfaceConfig } from "../state/devices";
import {
  CONNECT_TIMEOUT,
  SEND_CONNECT_RETRY_LIMIT,
  SEND_DISCONNECT_RETRY_LIMIT,
  SEND_RETRY_LIMIT,
} from "./constants";
import type { ManagedDevice } from "./devices";
import { describeFailure, isNotConfirmed, retry, RetryError } from "./effects";
import { getInterface, type InterfaceHooks } from "./interfaces";
import { describeMessages, type DeviceMessage, type MessageResult, withoutSecrets } from "./messages";
import { PrinterLogQueue } from "./printerLogQueue";
import type { SendTask } from "./tasks";

/** Milliseconds. */
const PAUSE_AFTER_SEND = 50;
/** Milliseconds. If a Bluetooth connection is closed at once, the last bytes are lost. */
const PAUSE_BEFORE_BT_DISCONNECT = 3000;

/** A device, the interface to reach it, and the messages to send. */
interface Road {
  readonly key: InterfaceKey;
  readonly hooks: InterfaceHooks;
  readonly device: ManagedDevice;
  readonly messages: readonly DeviceMessage[];
  readonly onDelivery: () => unknown;
}

/** Lets the interface recover from a failure, if it can. Gives the failure that remains, if any. */
function* recover(
  hook: ((device: ManagedDevice) => SagaGenerator<unknown>) | undefined,
  device: ManagedDevice,
  failure: unknown,
): SagaGenerator<unknown> {
  return hook ? (yield* effectResult(() => hook(device))).err : failure;
}

/** The device may have been found at another address meanwhile. */
function* getLatest(device: ManagedDevice): SagaGenerator<ManagedDevice> {
  return (yield* select(deviceById, device.id)) ?? device;
}

/** Gives the device with the address at which it was reached. */
function* connect({ key, hooks, device, messages }: Road): SagaGenerator<ManagedDevice> {
  const { connectTimeout, connectRetries } = messages[0] ?? {};
  const { [key]: config } = yield* select(selectInterfaceConfig);
  const timeout = (config ? config.connectTimeout : connectTimeout?.[key]) || CONNECT_TIMEOUT;
  const maxAttempts = (config ? config.connectRetries : connectRetries?.[key]) || SEND_CONNECT_RETRY_LIMIT;
  const step = function* () {
    return yield* hooks.connect(yield* getLatest(device), messages, timeout);
  };
  const { err } = yield* effectResult(() => retry<unknown>(step, { maxAttempts }));
  const failure = err && (yield* recover(hooks.connectRecover, device, err));
  if (!failure) return yield* getLatest(device);
  yield* put(deviceDisconnected(device, [key]));
  throw new ErrorCode(CoreErrors.CODES.CONNECT_FAILED, {
    description: describeFailure(failure),
    deviceName: device.name,
    ...(failure instanceof RetryError && { results: failure.results }),
  });
}

/** Sends the messages in turn, until one fails. */
function* deliver({ hooks, device, messages }: Road): SagaGenerator<readonly (MessageResult | undefined)[]> {
  const results: (MessageResult | undefined)[] = [];
  for (const message of messages)
    results.push(yield* retry(() => hooks.send(device, message), { maxAttempts: SEND_RETRY_LIMIT }));
  return results;
}

/** Logs a failure, and never fails itself. */
function* disconnectDevice({ key, hooks, device }: Omit<Road, "messages">): SagaGenerator<void> {
  if (key === INTERFACE_TYPES.BT) yield* call(pause, PAUSE_BEFORE_BT_DISCONNECT);
  const step: Step = () => hooks.disconnect(device);
  const { err } = yield* effectResult(() => retry(step, { maxAttempts: SEND_DISCONNECT_RETRY_LIMIT }));
  if (!err) return;
  if (hooks.disconnectRecover) yield* recover(hooks.disconnectRecover, device, err);
  else logDeviceManager.error(`${key} disconnectError`, err, { interfaceKey: key });
}

function* connectAndDeliver(road: Road, onBrokenLine: () => void): SagaGenerator<readonly unknown[]> {
  const { hooks, messages, onDelivery } = road;
  const device = yield* connect(road);
  onDelivery();
  const { err, res = [] } = yield* effectResult(() => deliver({ ...road, device }));
  PrinterLogQueue.addLog(device.id, {
    device,
    error: err,
    messages: withoutSecrets(messages),
    timestamp: nowInSeconds(),
    response: err ? undefined : res,
  });
  if (err) {
    const failure = yield* recover(hooks.sendRecover, device, err);
    // After a recovery the connection can stay open, though the messages have not arrived.
    if (failure) onBrokenLine();
    if (isNotConfirmed(err)) throw err;
    throw new ErrorCode(CoreErrors.CODES.SEND_FAILED, {
      description: describeFailure(failure ?? err),
      deviceName: device.name,
      message: describeMessages(messages),
    });
  }
  yield* call(pause, PAUSE_AFTER_SEND);
  return res;
}

const EXPECTED: readonly (string | undefined)[] = [
  CoreErrors.CODES.CONNECT_FAILED,
  CoreErrors.CODES.SEND_FAILED,
  CoreErrors.CODES.NOT_CONFIRMED,
];

/**
 * Gives the result of the message, or the list of them when there are several. Calls `onDelivery` before the first of them leaves.
 */
export function* processSendTask({ data }: SendTask, onDelivery: () => unknown): SagaGenerator<unknown> {
  const { deviceId, interfaceKey: key, messages } = data;
  const device = yield* select(deviceById, deviceId);
  if (!device) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
  const hooks = getInterface(key)?.hooks;
  if (!hooks) throw new ErrorCode(CoreErrors.CODES.NOT_AVAILABLE);

  const road: Road = { key, hooks, device, messages, onDelivery };
  let mustDisconnect = messages.at(-1)?.interfaceShouldDisconnect;
  const onBrokenLine = () => (mustDisconnect = true);
  const { err, res = [] } = yield* effectResult(() => connectAndDeliver(road, onBrokenLine));
  if (err && !EXPECTED.includes((err as ErrorCode).code))
    logDeviceManager.error("processSendTask error", err, { interfaceKey: key });
  if (mustDisconnect) yield* disconnectDevice({ ...road, device: yield* getLatest(device) });
  if (err) throw err;
  return messages.length === 1 ? res[0] : res;
}
