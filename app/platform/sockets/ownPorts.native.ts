/*
 * Opens ports of this device on phones: TCP goes through the socket library and `openTcpPort`, UDP
 * through the native packets module, which knows each port by a number and carries texts as
 * Base64.
 */
import TcpSockets from "react-native-tcp-socket";
import { base64 } from "../base64";
import { packets } from "./packets.native";
import { openTcpPort } from "./tcpPort";
import type { OwnPorts } from "./types";

let opened = 0;

export const ownPorts: OwnPorts = {
  listen: ({ address, port }, hear) => openTcpPort(TcpSockets.createServer(), { host: address, port }, hear),

  async bindUdp(at, hear) {
    const id = (opened += 1);
    const send = (text: string, address: string, port: number) =>
      packets.send(id, base64.encode(text), address, port);
    // Added before the port opens, so that no early packet is missed. It hears the arrivals of
    // other ports too, hence the check of the id.
    const arrivals = packets.addListener("onArrival", ({ id: target, data, address, port }) => {
      // An answer that the system refuses is lost, as others are on their way.
      if (target === id)
        hear(base64.decode(data), (text) => void send(text, address, port).catch(() => undefined));
    });
    try {
      await packets.open(id, at.address, at.port);
    } catch (error) {
      // Without this the listener would outlive a port that never opened.
      arrivals.remove();
      throw error;
    }
    return {
      send: (text, to) => send(text, to.address, to.port),
      close() {
        arrivals.remove();
        void packets.close(id);
      },
    };
  },
};
