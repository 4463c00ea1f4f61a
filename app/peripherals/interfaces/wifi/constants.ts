import { enumOf } from "../../../core/records/enumOf";

// Milliseconds.

/** Added to the time that connecting has. */
export const CONNECT_TIMEOUT_BUFFER = 500;
export const SEND_MESSAGE_TIMEOUT = 10_000;
/** The silence after which an answer counts as complete. */
export const RECEIVE_MESSAGE_TIMEOUT = 1500;
/** The time for a printer to take a label that the system has sent. */
export const RECEIPT_TIMEOUT = 5000;

/** The time to look for a device whose address belongs to another one now. */
export const LONGEST_SEARCH = 2000;

/** How many invalid answers are read before the message counts as failed. */
export const READ_RETRIES = 2;

/** The reasons of failures, as the log names them. */
export const FAILURES = enumOf(
  "NO_IP_ADDRESS",
  "RESPONSE_TIMEOUT",
  "CONNECT_FAILED",
  "OTHER_DEVICE",
  "SOCKET_NOT_CONNECTED",
  "SEND_FAILED",
  "NOT_CONFIRMED",
);
