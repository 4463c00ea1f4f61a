// Milliseconds.

export const CONNECT_TIMEOUT = 5000;
export const CONNECT_TIMEOUT_BUFFER = 500;
/** Android needs this time before it can tell of services. */
export const POST_CONNECT_DELAY = 2000;
export const DISCOVERY_TIMEOUT = 5000;
export const SERVICE_DISCOVERY_TIMEOUT = 5000;
export const MTU_TIMEOUT = 2000;
export const SET_CHARACTERISTIC_TIMEOUT = 5000;
export const WRITE_TIMEOUT = 5000;
export const POST_WRITE_FAILURE_DELAY = 2000;
/** The time for a device to answer what was written. */
export const SUBSCRIBED_MESSAGE_TIMEOUT = 500;
export const PAUSE_BETWEEN_PACKETS = 100;
export const RECEIVE_MESSAGE_TIMEOUT = 5000;

/** Larger packets are only asked for if a message has more characters than this. */
export const MTU_DEFAULT = 23;
export const MAX_MTU_SIZE = 512;
