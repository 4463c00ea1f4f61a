// Milliseconds.

export const WRITE_MESSAGE_TIMEOUT = 2000;
export const READ_MESSAGE_TIMEOUT = 2000;
/** The time for a plugged-in device to answer the first ping. */
export const DISCOVERY_PING_TIMEOUT = 2000;

/** Bytes. */
export const READ_MESSAGE_LENGTH = 1024;
/** How many invalid answers are read before the message counts as failed. */
export const READ_ATTEMPTS = 2;
