import { clock } from "../../platform/clock";
import { type Hear, type OwnPorts, sockets } from "../../platform/sockets";
import { RECEIVED, TCP_PORT, UDP_PORT } from "./exchange";

// The part of the device that answers.

const getPorts = (): OwnPorts => {
  if (!sockets.ownPorts) throw new Error("Nobody can reach a browser");
  return sockets.ownPorts;
};

const handleTCPRequest: Hear = (text, answer) => answer(`${RECEIVED}${clock.now()}: ${text}\n`);

const handleRequest: Hear = (text, answer) => {
  // Answers aren't answered, or two hosts would go on without end.
  if (!text.startsWith(RECEIVED)) answer(`${RECEIVED}${clock.now()}`);
};

/** Opens the port for TCP. Gives the function that closes it. */
export const createTCPServer = (address: string): Promise<() => void> =>
  getPorts().listen({ address, port: TCP_PORT }, handleTCPRequest);

export const createUDPServer = async (address: string): Promise<() => void> =>
  (await getPorts().bindUdp({ address, port: UDP_PORT }, handleRequest)).close;
