import type { SagaGenerator } from "typed-redux-saga";
import type { DeviceDescription } from "../deviceManager/devices";
import type { DeviceMessage } from "../deviceManager/messages";

/** Where a message goes, and where its answer comes from: after a write, that is the characteristic that is subscribed to. */
export interface CharacteristicDefinition {
  readonly serviceUuid?: string;
  readonly readCharacteristicUuid?: string;
  readonly writeCharacteristicUuid?: string;
  readonly subscribeCharacteristicUuid?: string;
}

export const defineCharacteristic = (
  serviceUuid?: string,
  readCharacteristicUuid?: string,
  writeCharacteristicUuid?: string,
  subscribeCharacteristicUuid?: string,
): CharacteristicDefinition => ({
  serviceUuid,
  readCharacteristicUuid,
  writeCharacteristicUuid,
  subscribeCharacteristicUuid,
});

/** A packet that is sent into the network, so that devices tell of themselves. */
export interface DiscoveryPacket {
  readonly port: number;
  readonly address: string;
  readonly data: Uint8Array;
  readonly options: readonly ("BROADCAST" | "REUSEADDR")[];
}

/** What a device is asked before anything else is said: devices can take each other's addresses. Answers are hexadecimal text. */
export interface Greeting {
  readonly question: string;
  readonly isWholeAnswer: (answer: string) => boolean;
  readonly isFromOther: (answer: string, device: DeviceDescription) => boolean;
}

/** What makes a device a printer, a probe or a scale, and how each interface talks with it. */
export interface DeviceType {
  /** The text that tells the device from others of its type. Nothing for a device of another type. */
  readonly resolver: (device: DeviceDescription) => string | undefined;
  /** What a device of this type can be asked for, by name. Each takes the device's id first. */
  // oxlint-disable-next-line typescript/no-explicit-any -- developers call them by name, with what they type
  readonly saga?: Readonly<Record<string, (deviceId: string, ...args: any[]) => SagaGenerator<unknown>>>;
  /** What the device answers if it is there. */
  readonly ping?: DeviceMessage;

  readonly usb?: {
    /** Reads the answer to the ping. */
    readonly parseData: (pieces: readonly string[]) => DeviceDescription;
  };
  readonly wifi?: {
    readonly UDP_BROADCAST_PACKET?: DiscoveryPacket;
    readonly UDP_MULTICAST_PACKET?: DiscoveryPacket;
    /** Reads the answer to a packet. Some say little of a device that may be known already. */
    readonly parseData: (hex: string, known?: DeviceDescription) => DeviceDescription;
    /** The TCP port of a device that has no other. */
    readonly port: number;
    readonly greeting: Greeting;
  };
  readonly ble?: {
    readonly advertisementUuids: readonly string[];
    /** By the code of the message. */
    readonly characteristics: Readonly<Record<string, CharacteristicDefinition>>;
  };
  readonly bluetooth?: {
    readonly protocol: string;
    /** What is sent for a message. */
    readonly messageBody: (message: DeviceMessage) => string;
  };
}
