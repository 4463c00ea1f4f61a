// What the two devices say to each other. All versions of the application have to agree on it.

/** The port on which printers take labels. */
export const TCP_PORT = 6101;
/** The port for searches for printers. */
export const UDP_PORT = 4201;

export const TCP_QUESTION = "TCP Test";
export const UDP_QUESTION = "UDP Test";
/** Every answer begins with this. */
export const RECEIVED = "Message received at ";
