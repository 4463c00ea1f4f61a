// Milliseconds.

export const WRITE_MESSAGE_TIMEOUT = 2000;
export const READ_MESSAGE_TIMEOUT = 2000;
/** The time for what was plugged in to prove that it can be used. */
export const DISCOVERY_PING_TIMEOUT = 2000;

/** Bytes. */
export const READ_MESSAGE_LENGTH = 1024;
/** Answers that are read before a device counts as talking nonsense. */
export const READ_ATTEMPTS = 2;
