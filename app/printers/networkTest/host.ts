import { clock } from "../../platform/clock";
import { type Hear, type OwnPorts, sockets } from "../../platform/sockets";
import { RECEIVED, TCP_PORT, UDP_PORT } from "./exchange";

// The device that answers.

const getPorts = (): OwnPorts => {
  if (!sockets.ownPorts) throw new Error("Nobody can reach a browser");
  return sockets.ownPorts;
};

const handleTCPRequest: Hear = (text, answer) => answer(`${RECEIVED}${clock.now()}: ${text}\n`);

const handleRequest: Hear = (text, answer) => {
  // Two devices that both answer would never come to an end.
  if (!text.startsWith(RECEIVED)) answer(`${RECEIVED}${clock.now()}`);
};

/** Gives the function that closes it. */
export const createTCPServer = (address: string): Promise<() => void> =>
  getPorts().listen({ address, port: TCP_PORT }, handleTCPRequest);

export const createUDPServer = async (address: string): Promise<() => void> =>
  (await getPorts().bindUdp({ address, port: UDP_PORT }, handleRequest)).close;
