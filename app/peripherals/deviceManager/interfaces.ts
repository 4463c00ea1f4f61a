import type { EventChannel } from "redux-saga";
import type { SagaGenerator } from "typed-redux-saga";
import type { InterfaceKey } from "../interfaceTypes";
import type { ManagedDevice } from "./devices";
import type { DiscoveryEvent } from "./discoveryEvents";
import type { DeviceMessage, MessageResult } from "./messages";

/** Settings of a search that only one interface needs. */
export interface DiscoveryConfig {
  readonly wifiAttempts?: number;
}

/**
 * What an interface has to do for the device manager. Each hook fails with an `ErrorCode`, and stops waiting when it is
 * cancelled.
 */
export interface InterfaceHooks {
  /** Completes when the interface can be used. */
  readonly init: () => SagaGenerator<unknown>;
  /** Gives a channel that reports the beginning of the search, each device, and the end. */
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
  /** Also reads the answer, if the message wants one. */
  readonly send: (device: ManagedDevice, message: DeviceMessage) => SagaGenerator<MessageResult | undefined>;
  /** Completes when the device answers on this interface. */
  readonly ping: (
    device: ManagedDevice,
    messages: readonly DeviceMessage[],
    milliseconds: number,
  ) => SagaGenerator<unknown>;
  readonly disconnect: (device: ManagedDevice) => SagaGenerator<unknown>;

  // The next three are called once all attempts have failed. If they don't fail themselves, the work goes on.
  readonly connectRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;
  readonly sendRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;
  readonly disconnectRecover?: (device: ManagedDevice) => SagaGenerator<unknown>;

  /** Pairs the device with the system. */
  readonly pair?: (device: ManagedDevice) => SagaGenerator<unknown>;
}

export interface DeviceInterface {
  readonly hooks: InterfaceHooks;
  /** Handles events that come unasked, such as a device that is plugged in. Runs from the initialisation on. */
  readonly listen?: () => SagaGenerator<unknown>;
  /** Calls the listener when the connection to the device has ended. Gives the function that ends the watch. */
  readonly onDisconnected?: (device: ManagedDevice, listener: () => void) => () => void;
}

export type DeviceInterfaces = Readonly<Partial<Record<InterfaceKey, DeviceInterface>>>;

let interfaces: DeviceInterfaces = {};

/** Sets the interfaces, which are the device manager's only way to hardware. */
export const setInterfaces = (given: DeviceInterfaces): void => {
  interfaces = given;
};

export const getInterface = (key: InterfaceKey): DeviceInterface | undefined => interfaces[key];
