import type { LogFields } from "../../core/logging";
import type { InterfaceKey, InterfaceType } from "../interfaceTypes";

export type DeviceLog = (name: string, fields?: LogFields) => unknown;

/** Purposes of messages that are treated differently. */
export const JOB_TYPE = {
  /** A label: it must not be lost on the way without anybody knowing. */
  PRINT_JOB: "PrintJob",
  /** A status check. It comes so often that the log leaves it out. */
  STATUS_CHECK: "PRINTER_STATUS_CHECK",
} as const;

/** Options that hold for all messages of a send. */
export interface MessageOptions {
  /** Waits for the device's answer and reads it. */
  readonly waitForRead?: boolean;
  /** Whether a piece of an answer, as hexadecimal text, is valid. Otherwise it is read again. */
  readonly checkValidRead?: (piece: string) => boolean;
  /**
   * Whether the answer is complete. Without this function, it is complete when the device sends nothing more for a
   * while.
   */
  readonly isWholeAnswer?: (pieces: readonly string[]) => boolean;
  readonly interfaceShouldDisconnect?: boolean;
  /** The message asks for a printer's status. */
  readonly printerStatus?: boolean;
  readonly log?: DeviceLog;
  readonly jobId?: string;
  readonly jobType?: string;
  /** Milliseconds. */
  readonly connectTimeout?: Readonly<Partial<Record<InterfaceKey, number>>>;
  readonly connectRetries?: Readonly<Partial<Record<InterfaceKey, number>>>;
}

export interface DeviceMessage extends MessageOptions {
  readonly body: string;
  /** The name of this sort of message among those of the device type. */
  readonly code?: string;
  readonly format?: string;
  /** The body holds a password or a key: no error and no log may repeat it. */
  readonly isSecret?: boolean;
}

/** Whether the printer has to answer after a label. The system takes labels that the printer never gets. */
export const needsReceipt = ({ jobType, waitForRead }: DeviceMessage): boolean =>
  jobType === JOB_TYPE.PRINT_JOB && !waitForRead;

export interface MessageResult {
  /** The interface that has carried the message. */
  readonly iface: InterfaceType;
  /** The pieces of the answer as hexadecimal text, in the order in which they came. */
  readonly data?: readonly string[];
}

const tellable = ({ body, isSecret }: DeviceMessage): string => (isSecret ? "(secret)" : body);

/** Removes the bodies of secret messages before messages are stored or shown. */
export const withoutSecrets = (messages: readonly DeviceMessage[]): readonly DeviceMessage[] =>
  messages.map((message) => ({ ...message, body: tellable(message) }));

/** Characters of a message in the log: a label has tens of thousands. */
const MOST_TOLD = 200;

const PICTURE = /(?<=:B64:)[\w+/=]+/g;

/** Describes messages for errors, which are logged. The content of labels is left out. */
export const describeMessages = (messages: readonly DeviceMessage[]): string =>
  messages.map((message) => tellable(message).replace(PICTURE, "(picture)").slice(0, MOST_TOLD)).join(" | ");
