import type { EventChannel } from "redux-saga";
import type { SagaGenerator } from "typed-redux-saga";
import type { InterfaceKey } from "../interfaceTypes";
import type { ManagedDevice } from "./devices";
import type { DiscoveryEvent } from "./discoveryEvents";
import type { DeviceMessage, MessageResult } from "./messages";

/** What only one interface needs to know of a search. */
export interface DiscoveryConfig {
  readonly wifiAttempts?: number;
}

/**
 * What the device manager has an interface do. Each fails with an `ErrorCode`, and stops what it waits for when it is
 * cancelled.
 */
export interface InterfaceHooks {
  /** Completes when the interface can be used. */
  readonly init: () => SagaGenerator<unknown>;
  /** The channel tells when the search begins, of each device, and when the search is over. */
  readonly startDiscovery: (
    milliseconds: number,
    config: DiscoveryConfig,
  ) => SagaGenerator<EventChannel<DiscoveryEvent>>;
  /** Gets all messages that are to be sent. Also called when the device is connected already. */
  readonly connect: (
    device: ManagedDevice,
    messages: readonly DeviceMessage[],
    milliseconds: number,
  ) => SagaGenerator<unknown>;
  /** An answer that is wanted is read here too. */
  readonly send: (device: ManagedDevice, message: DeviceMessage) => SagaGenerator<MessageResult | undefined>;
  /** Completes when the device answers on this interface. */
  readonly ping: (
    device: ManagedDevice,
    messages: readonly DeviceMessage[],
    milliseconds: number,
  ) => SagaGenerator<unknown>;
  readonly disconnect: (device: ManagedDevice) => SagaGenerator<unknown>;

  // Each is a last way out, once all attempts have failed. Where it does not fail itself, the work goes on.
  readonly connectRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;
  readonly sendRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;
  readonly disconnectRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;

  /** Makes the system and the device known to each other. */
  readonly pair?: (device: ManagedDevice) => SagaGenerator<unknown>;
}

export interface DeviceInterface {
  readonly hooks: InterfaceHooks;
  /** Follows what happens without anybody asking. Runs from the initialisation on. */
  readonly listen?: () => SagaGenerator<unknown>;
  /** Calls the listener when the connection to the device has ended. Gives the function that ends the watch. */
  readonly onDisconnected?: (device: ManagedDevice, listener: () => void) => () => void;
}

export type DeviceInterfaces = Readonly<Partial<Record<InterfaceKey, DeviceInterface>>>;

let interfaces: DeviceInterfaces = {};

/** The device manager reaches hardware only through these. Whoever starts it names them. */
export const setInterfaces = (given: DeviceInterfaces): void => {
  interfaces = given;
};

export const getInterface = (key: InterfaceKey): DeviceInterface | undefined => interfaces[key];
