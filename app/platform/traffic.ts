import type { Socket } from "node:net";

const sockets = new Set<Socket>();
let packets = 0;

/**
 * What is on its way between the two ends of real connections, both of them in this process. Driven time stands still until
 * it has arrived, however busy the machine is.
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
    // With an odd number of ends, one has not heard yet that the other has come or gone.
    return onTheWay !== 0 || sockets.size % 2 !== 0 || packets !== 0;
  },
};
