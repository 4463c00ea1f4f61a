/*
 * Lets devices of tests listen under made-up addresses, while the real traffic stays on this
 * machine. Two maps, one for TCP and one for UDP, lead from the made-up address to the real port:
 * opening a port adds an entry, closing removes it, and senders look up their target there. UDP
 * packets are also counted per receiving port, so that `traffic` hears of an arrival even for
 * those a closing port drops.
 */
import { createSocket } from "node:dgram";
import { type AddressInfo, createServer } from "node:net";
import { traffic } from "../traffic";
import { openTcpPort } from "./tcpPort";
import type { OwnPorts, PortAddress } from "./types";

// Devices of tests have addresses of their own. Here each port of theirs is a free one of this machine.

export const HERE = "127.0.0.1";

interface UdpSocket {
  readonly realPort: number;
  /** Packets that were sent to it and have not arrived. */
  onTheWay: number;
}

const tcpPorts = new Map<string, number>();
const udpPorts = new Map<string, UdpSocket>();

const keyOf = ({ address, port }: PortAddress): string => `${address}:${port}`;

const ensureFree = (ports: ReadonlyMap<string, unknown>, at: PortAddress): void => {
  if (ports.has(keyOf(at))) throw new Error(`EADDRINUSE: address already in use ${keyOf(at)}`);
};

export const findTcpPort = (at: PortAddress): number | undefined => tcpPorts.get(keyOf(at));

export const ownPorts: OwnPorts = {
  async listen(at, hear) {
    ensureFree(tcpPorts, at);
    const server = createServer();
    server.on("connection", (socket) => traffic.watch(socket));
    const close = await openTcpPort(server, { host: HERE, port: 0 }, hear);
    // Port 0 lets the system choose, so the real number can be read only once the server listens.
    tcpPorts.set(keyOf(at), (server.address() as AddressInfo).port);
    return () => {
      tcpPorts.delete(keyOf(at));
      close();
    };
  },

  async bindUdp(at, hear) {
    ensureFree(udpPorts, at);
    const socket = createSocket("udp4");
    const send = (text: string, realPort: number | undefined): void => {
      // An answer knows just the real port of its sender, so the search goes by that. An address
      // nobody has bound gives undefined, which matches no entry.
      const target = [...udpPorts.values()].find((other) => other.realPort === realPort);
      // Nobody is told of packets that get lost.
      if (!target) return;
      target.onTheWay += 1;
      traffic.packetSent();
      socket.send(text, target.realPort, HERE);
    };
    await new Promise<void>((resolve, reject) => {
      socket.on("error", reject);
      socket.bind(0, HERE, resolve);
    });
    const own: UdpSocket = { realPort: socket.address().port, onTheWay: 0 };
    const arrive = (): void => {
      own.onTheWay -= 1;
      traffic.packetArrived();
    };
    udpPorts.set(keyOf(at), own);
    socket.on("message", (data, sender) => {
      arrive();
      hear(data.toString(), (text) => send(text, sender.port));
    });
    return {
      send: async (text, to) => send(text, udpPorts.get(keyOf(to))?.realPort),
      close() {
        udpPorts.delete(keyOf(at));
        // After closing, no message event comes for packets still under way. With 2 of them, this
        // reports two arrivals, and `traffic` isn't left waiting.
        while (own.onTheWay > 0) arrive();
        socket.close();
      },
    };
  },
};
