import { enumOf } from "../../core/records/enumOf";

/** The state of the device manager as a whole, or of one interface. */
export const STATUS = enumOf(
  "WAITING",
  "UNINITIALIZED",
  "INITIALIZING",
  "STARTING_DISCOVERY",
  "DISCOVERING",
  "STOPPING_DISCOVERY",
  /** The interface is switched off, refused or missing, so no devices are looked for there. */
  "UNAVAILABLE",
);
export type Status = keyof typeof STATUS;

/** What an interface was doing when it failed. */
export const ACTION_NAMES = enumOf(
  "CONNECT",
  "DISCONNECT",
  "DISCOVER_CHARACTERISTICS",
  "DISCOVER_SERVICES",
  "INIT",
  "PAIR",
  "PERMISSION",
  "PING",
  "READ",
  "SEND",
  "WRITE",
  "SUBSCRIBE",
);

export const TASK_TYPES = enumOf("DISCOVERY", "SEND");

/** Tasks with a smaller number run first. */
export const TASK_PRIORITY = { URGENT: 0, HIGH: 1, DEFAULT: 2, LOW: 3 } as const;
export type TaskPriority = (typeof TASK_PRIORITY)[keyof typeof TASK_PRIORITY];

// Milliseconds.

/** The time for one discovery on all interfaces together. */
export const DEFAULT_DISCOVERY_TIMEOUT = 20_000;
/** The time for a ping on each interface. */
export const DEFAULT_PING_TIMEOUT = 10_000;
export const CONNECT_TIMEOUT = 5000;
/** A task that takes longer counts as failed. */
export const TASK_TIMEOUT = 20_000;
export const PROCESS_TASK_QUEUE_LOOP_DELAY = 500;

// Attempts.

export const SEND_RETRY_LIMIT = 3;
export const SEND_CONNECT_RETRY_LIMIT = 3;
export const SEND_DISCONNECT_RETRY_LIMIT = 3;
/** The most pings over one interface. */
export const PING_CALLS = 10;
