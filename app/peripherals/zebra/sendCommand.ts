import type { SagaGenerator } from "typed-redux-saga";
import type { MessageResult } from "../deviceManager/messages";
import { send, type SendOptions } from "../deviceManager/send";
import { ZEBRA_ACTIONS } from "./constants";

export const sendCommand = (
  deviceId: string,
  body: string,
  options?: SendOptions,
): SagaGenerator<MessageResult | undefined> =>
  send(deviceId, [{ body, code: ZEBRA_ACTIONS.COMMAND }], options);
