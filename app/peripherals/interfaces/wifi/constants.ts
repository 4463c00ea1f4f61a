import { enumOf } from "../../../core/records/enumOf";

// Milliseconds.

/** Added to the time that connecting has. */
export const CONNECT_TIMEOUT_BUFFER = 500;
export const SEND_MESSAGE_TIMEOUT = 10_000;
/** A device that says nothing for so long has said all. */
export const RECEIVE_MESSAGE_TIMEOUT = 1500;
/** The time for a printer to take a label that the system has sent. */
export const RECEIPT_TIMEOUT = 5000;

/** The time to look for a device whose address another one has. */
export const LONGEST_SEARCH = 2000;

/** Answers that are read before a device counts as talking nonsense. */
export const READ_RETRIES = 2;

/** What the log names as the reason of a failure. */
export const FAILURES = enumOf(
  "NO_IP_ADDRESS",
  "RESPONSE_TIMEOUT",
  "CONNECT_FAILED",
  "OTHER_DEVICE",
  "SOCKET_NOT_CONNECTED",
  "SEND_FAILED",
  "NOT_CONFIRMED",
);
