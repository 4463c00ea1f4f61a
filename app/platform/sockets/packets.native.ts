import { NativeModule, requireNativeModule } from "expo";
import type { PortAddress } from "./types";

interface Answer {
  readonly id: number;
  /** Base64. */
  readonly data: string;
}

/** A packet that has come to an open port. */
interface Arrival extends Answer, PortAddress {}

declare class Packets extends NativeModule<{
  onAnswer: (answer: Answer) => void;
  onArrival: (arrival: Arrival) => void;
}> {
  /** Resolves when the time is over. */
  ask(id: number, packet: object, milliseconds: number): Promise<void>;
  open(id: number, address: string, port: number): Promise<void>;
  /** From the port that was opened under this id. */
  send(id: number, data: string, address: string, port: number): Promise<void>;
  close(id: number): Promise<void>;
}

/** Packets over UDP. */
export const packets = requireNativeModule<Packets>("KevraPackets");
