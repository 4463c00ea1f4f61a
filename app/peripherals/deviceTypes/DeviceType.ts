import type { SagaGenerator } from "typed-redux-saga";
import type { DeviceDescription } from "../deviceManager/devices";
import type { DeviceMessage } from "../deviceManager/messages";

/** The characteristics to which a message is written and from which its answer is read. */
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

/**
 * The first question on a new connection. It checks that this is still the same device, since devices can take over
 * each other's addresses. Answers are hexadecimal text.
 */
export interface Greeting {
  readonly question: string;
  readonly isWholeAnswer: (answer: string) => boolean;
  readonly isFromOther: (answer: string, device: DeviceDescription) => boolean;
}

/** What makes a device a printer, a probe or a scale, and how each interface talks with it. */
export interface DeviceType {
  /** Gives the identity of the device among those of its type, or nothing for a device of another type. */
  readonly resolver: (device: DeviceDescription) => string | undefined;
  /** Routines for devices of this type, by name. Each takes the device's id first. */
  // oxlint-disable-next-line typescript/no-explicit-any -- developers call them by name, with what they type
  readonly saga?: Readonly<Record<string, (deviceId: string, ...args: any[]) => SagaGenerator<unknown>>>;
  /** The message that a device answers if it is there. */
  readonly ping?: DeviceMessage;

  readonly usb?: {
    /** Reads the answer to the ping. */
    readonly parseData: (pieces: readonly string[]) => DeviceDescription;
  };
  readonly wifi?: {
    readonly UDP_BROADCAST_PACKET?: DiscoveryPacket;
    readonly UDP_MULTICAST_PACKET?: DiscoveryPacket;
    /** Reads the answer to a packet. It may lack fields that are known of the device already. */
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
    /** Gives the text that is sent for a message. */
    readonly messageBody: (message: DeviceMessage) => string;
  };
}
