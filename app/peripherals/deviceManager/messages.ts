import type { LogFields } from "../../core/logging";
import type { InterfaceKey, InterfaceType } from "../interfaceTypes";

export type DeviceLog = (name: string, fields?: LogFields) => unknown;

/** What a message is sent for, where it makes a difference. */
export const JOB_TYPE = {
  /** A label: it must not be lost on the way without anybody knowing. */
  PRINT_JOB: "PrintJob",
  /** Comes so often that the log leaves it out. */
  STATUS_CHECK: "PRINTER_STATUS_CHECK",
} as const;

/** Options that hold for all messages of a send. */
export interface MessageOptions {
  /** The device answers, and the answer is wanted. */
  readonly waitForRead?: boolean;
  /** Judges one piece of an answer, as hexadecimal text. What it rejects is read again. */
  readonly checkValidRead?: (piece: string) => boolean;
  /** Knows an answer that has come to its end. Otherwise it has when the device says nothing more for a while. */
  readonly isWholeAnswer?: (pieces: readonly string[]) => boolean;
  readonly interfaceShouldDisconnect?: boolean;
  /** Asks a printer how it is. */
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
  /** What the kind of device calls this sort of message. */
  readonly code?: string;
  readonly format?: string;
  /** The body holds a password or a key: no error and no log may repeat it. */
  readonly isSecret?: boolean;
}

/** Whether the printer has to answer after a label. The system takes labels that the printer never gets. */
export const needsReceipt = ({ jobType, waitForRead }: DeviceMessage): boolean =>
  jobType === JOB_TYPE.PRINT_JOB && !waitForRead;

export interface MessageResult {
  /** What carried the message. */
  readonly iface: InterfaceType;
  /** The pieces of the answer as hexadecimal text, in the order in which they came. */
  readonly data?: readonly string[];
}

const tellable = ({ body, isSecret }: DeviceMessage): string => (isSecret ? "(secret)" : body);

/** The messages without what they hold that is secret, for whoever keeps them. */
export const withoutSecrets = (messages: readonly DeviceMessage[]): readonly DeviceMessage[] =>
  messages.map((message) => ({ ...message, body: tellable(message) }));

/** Characters of a message in the log: a label has tens of thousands. */
const MOST_TOLD = 200;

const PICTURE = /(?<=:B64:)[\w+/=]+/g;

/** For errors, which go into the log. What a label shows is nobody else's business. */
export const describeMessages = (messages: readonly DeviceMessage[]): string =>
  messages.map((message) => tellable(message).replace(PICTURE, "(picture)").slice(0, MOST_TOLD)).join(" | ");
