import type { Socket } from "node:net";

const sockets = new Set<Socket>();
let packets = 0;

/**
 * Counts data on its way between real connections whose both ends are in this process. The clock of tests stands still
 * until the data has arrived, however busy the machine is.
 */
export const traffic = {
  /** To be called for each end of a connection, as soon as there is one. */
  watch(socket: Socket): void {
    sockets.add(socket);
    socket.once("close", () => sockets.delete(socket));
  },
  packetSent: (): void => void (packets += 1),
  packetArrived: (): void => void (packets -= 1),
  isFlowing(): boolean {
    let onTheWay = 0;
    for (const socket of sockets) {
      if (socket.connecting) return true;
      onTheWay += socket.bytesWritten - socket.bytesRead;
    }
    // With an odd number of ends, one of them doesn't know yet that the other was opened or closed.
    return onTheWay !== 0 || sockets.size % 2 !== 0 || packets !== 0;
  },
};
