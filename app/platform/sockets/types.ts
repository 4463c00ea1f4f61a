/** The address and port at which a device of the local network listens. */
export interface SocketAddress {
  readonly address: string;
  readonly port: number;
  /**
   * Milliseconds after which nobody waits for the connection any more. Android opens two at a time, so a device that is
   * switched off would keep the others waiting for minutes.
   */
  readonly timeout: number;
  /** Never uses the cellular network, even where the system would prefer it. */
  readonly onlyWifi?: boolean;
}

export interface LineEvents {
  readonly onBytes: (bytes: Uint8Array) => void;
  /** Called once, whichever side has ended the connection. */
  readonly onEnd: () => void;
}

/** A connection over TCP. */
export interface Line {
  /** Fails when nobody listens there, and when the line ends before. */
  readonly opened: Promise<void>;
  /** Resolves when the system has taken all of it. */
  write(text: string): Promise<void>;
  /** Closes the connection. What was written before still arrives. */
  end(): void;
  /** Ends the connection at once, and drops what is still being sent. */
  cut(): void;
}

/** Sent to all devices of the local network. */
export interface Packet {
  readonly address: string;
  readonly port: number;
  readonly data: Uint8Array;
  readonly options: readonly ("BROADCAST" | "REUSEADDR")[];
}

/** A port of a device. */
export interface PortAddress {
  readonly address: string;
  readonly port: number;
}

/** Called with the text of another device. `answer` replies to that device alone. */
export type Hear = (text: string, answer: (text: string) => void) => void;

export interface UdpPort {
  /** Fails when the system refuses it. Nobody tells whether it has arrived. */
  readonly send: (text: string, to: PortAddress) => Promise<void>;
  readonly close: () => void;
}

/** The ports of this device, for others to reach. Both fail where the port is taken. */
export interface OwnPorts {
  /** Takes connections over TCP. Gives the function that ends them all and takes no more. */
  listen(at: PortAddress, hear: Hear): Promise<() => void>;
  bindUdp(at: PortAddress, hear: Hear): Promise<UdpPort>;
}

/** Ways to devices in the local network. */
export interface Sockets {
  /** Browsers have none: there the local server's virtual printers are the network. Android asks people first. */
  isAvailable(): Promise<boolean>;
  connect(to: SocketAddress, events: LineEvents): Line;
  /** Sends the packet by UDP and reports each answer until the time, in milliseconds, is over. */
  ask(packet: Packet, milliseconds: number, onAnswer: (bytes: Uint8Array) => void): Promise<void>;
  /** Null in a browser, which nobody can reach. */
  readonly ownPorts: OwnPorts | null;
}
