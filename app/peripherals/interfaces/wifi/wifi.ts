/*
 * Offers devices of the local network to the device manager as one set of hooks. Searching and
 * exchanging messages are done elsewhere; here the start is checked, and a device's IP address is
 * used to find the line to close or to watch.
 */
import { call, type SagaGenerator } from "typed-redux-saga";
import { sockets } from "../../../platform/sockets";
import type { ManagedDevice } from "../../deviceManager/devices";
import type { DeviceInterface } from "../../deviceManager/interfaces";
import { ErrorCode } from "../../errors/ErrorCode";
import { InterfaceErrors } from "../../errors/groups";
import { startDiscovery } from "./discovery";
import { connect, ping, send } from "./exchange";
import { closeLine, onLineEnd } from "./lines";

function* init(): SagaGenerator<void> {
  const isAvailable = yield* call(() => sockets.isAvailable());
  // Failing here is what makes the interface's status UNAVAILABLE.
  if (!isAvailable) throw new ErrorCode(InterfaceErrors.CODES.NOT_AVAILABLE);
}

const disconnect = ({ ipAddress }: ManagedDevice) => call(async () => closeLine(ipAddress ?? ""));

/** Devices in the local network, whether by radio or by cable. */
export const wifi: DeviceInterface = {
  hooks: { init, startDiscovery, connect, send, ping, disconnect },
  onDisconnected: ({ ipAddress }, listener) => onLineEnd(ipAddress ?? "", listener),
};
