import { createSocket } from "node:dgram";
import { connect } from "node:net";
import { clock } from "../clock";
import { traffic } from "../traffic";
import { findTcpPort, HERE, ownPorts } from "./ownPorts.node";
import { createTcpLine } from "./tcpLine";
import type { Sockets } from "./types";

export type * from "./types";

/** A device that a test has put into the network, with its real ports on this machine. */
interface Neighbour {
  /** Where it listens for those who call this port. */
  readonly findPort: (port: number) => number | undefined;
  /** Where it hears packets for everybody. */
  readonly packetPort: number;
}

/** Nobody listens there. */
const NO_PORT = 1;
const neighbours = new Map<string, Neighbour>();
let isAvailable = true;

export const sockets: Sockets = {
  isAvailable: async () => isAvailable,
  connect({ address, port }, events) {
    const realPort = neighbours.get(address)?.findPort(port) ?? findTcpPort({ address, port });
    const socket = connect(realPort ?? NO_PORT, HERE);
    traffic.watch(socket);
    const line = createTcpLine(socket, events);
    return { ...line, cut: () => void socket.resetAndDestroy() };
  },
  ask: ({ data }, milliseconds, onAnswer) =>
    new Promise((resolve, reject) => {
      const socket = createSocket("udp4");
      socket.on("message", (answer) => {
        traffic.packetArrived();
        onAnswer(answer);
      });
      socket.on("error", reject);
      for (const { packetPort } of neighbours.values()) {
        traffic.packetSent();
        socket.send(data, packetPort, HERE);
      }
      clock.setTimeout(() => socket.close(() => resolve()), milliseconds);
    }),
  ownPorts,
};

/** The local network of tests. Nothing else is reached from here. */
export const testSockets = {
  setAvailable: (next: boolean): void => void (isAvailable = next),
  /** Gives the function that takes the device away. */
  add(address: string, neighbour: Neighbour): () => void {
    neighbours.set(address, neighbour);
    return () => void neighbours.delete(address);
  },
};
