import { type SagaGenerator, select } from "typed-redux-saga";
import { effectResult } from "../../core/async/effectResult";
import { ErrorCode } from "../errors/ErrorCode";
import { CoreErrors } from "../errors/groups";
import type { InterfaceKey } from "../interfaceTypes";
import { deviceById, interfacesByDeviceId } from "../state/devices";
import { TASK_TYPES, type TaskPriority } from "./constants";
import { describeFailure, isNotConfirmed } from "./effects";
import { describeMessages, type DeviceMessage, type MessageOptions, type MessageResult } from "./messages";
import { DroppedError, runTasks } from "./runTasks";
import { getTargetInterfaces } from "./targets";

type Result = MessageResult | undefined;

/** The result of the message, or with several messages a list of their results. */
type SendResult<Messages extends readonly DeviceMessage[]> = Messages extends readonly [DeviceMessage]
  ? Result
  : readonly Result[];

export type SendEvent =
  | { readonly name: "sendStarted"; readonly data: readonly DeviceMessage[] }
  | { readonly name: "sendCompleted"; readonly data?: unknown; readonly error?: unknown }
  | { readonly name: "sendError"; readonly error: unknown };

export interface SendOptions extends MessageOptions {
  /**
   * The interfaces that may carry the messages; by default all that the device has. Their order here doesn't matter.
   */
  readonly desiredInterfaceKeys?: readonly InterfaceKey[];
  /** Waits for an equal send that is still in the queue, in place of adding this one. */
  readonly useExisting?: boolean;
  readonly priority?: TaskPriority;
  readonly eventCallback?: (told: { readonly event: SendEvent }) => void;
}

/** Sending has failed on all interfaces. */
class FirstError extends Error {
  override readonly name = "FirstError";
  constructor(readonly errors: readonly unknown[]) {
    super();
  }
}

/** Tries one interface after the other. Each try is a task in the queue, which waits for other work with the device. */
function* sendOverFirst(
  keys: readonly InterfaceKey[],
  deviceId: string,
  messages: readonly DeviceMessage[],
  options: Pick<SendOptions, "useExisting" | "priority">,
): SagaGenerator<unknown> {
  const errors: unknown[] = [];
  for (const interfaceKey of keys) {
    const request = { type: TASK_TYPES.SEND, data: { deviceId, interfaceKey, messages } } as const;
    const [{ err, res } = {}] = yield* runTasks([request], options);
    if (!err) return res;
    if (isNotConfirmed(err)) throw err;
    errors.push(err);
    if (err instanceof DroppedError) break;
  }
  throw new FirstError(errors);
}

function* tryToSend(
  deviceId: string,
  messages: readonly DeviceMessage[],
  { desiredInterfaceKeys, useExisting, priority, eventCallback, ...shared }: SendOptions,
): SagaGenerator<unknown> {
  const hasInterfaces = (yield* select(interfacesByDeviceId, deviceId)) !== undefined;
  const targets = hasInterfaces ? yield* getTargetInterfaces(desiredInterfaceKeys, deviceId) : [];
  if (targets.length === 0) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);

  const data = messages.map((message) => ({ ...message, ...shared }));
  eventCallback?.({ event: { name: "sendStarted", data } });
  const keys = targets.map(([key]) => key);
  const { err, res } = yield* effectResult(() =>
    sendOverFirst(keys, deviceId, data, { useExisting, priority }),
  );
  eventCallback?.({ event: { name: "sendCompleted", data: res, error: err } });
  if (!err) return res;

  if (isNotConfirmed(err)) throw err;
  const device = yield* select(deviceById, deviceId);
  if (!device) throw new ErrorCode(CoreErrors.CODES.DEVICE_NOT_FOUND);
  throw new ErrorCode(CoreErrors.CODES.SEND_FAILED, {
    description: describeFailure(err),
    deviceName: device.name,
    message: describeMessages(messages),
  });
}

/**
 * Sends messages to a device, over the first interface that works. Fails with `SEND_FAILED`, `NOT_CONFIRMED` or
 * `DEVICE_NOT_FOUND`, whatever the cause. A cancelled caller stops waiting, but a send that has begun goes on.
 */
export function* send<const Messages extends readonly DeviceMessage[]>(
  deviceId: string,
  messages: Messages,
  options: SendOptions = {},
): SagaGenerator<SendResult<Messages>> {
  try {
    return (yield* tryToSend(deviceId, messages, options)) as SendResult<Messages>;
  } catch (error) {
    options.eventCallback?.({ event: { name: "sendError", error } });
    throw error;
  }
}
