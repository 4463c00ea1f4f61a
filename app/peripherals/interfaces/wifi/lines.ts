import { clock, type TimerHandle } from "../../../platform/clock";
import { hex } from "../../../platform/hex";
import { createListeners } from "../../../platform/listeners";
import { type Line, type SocketAddress, sockets } from "../../../platform/sockets";
import type { Greeting } from "../../deviceTypes/DeviceType";

// The TCP connections ("lines") to devices in the local network, by address. They stay open between two messages.

/**
 * Milliseconds after which an unused connection is closed. A message on an old one gets lost without an error if the
 * printer was switched off since.
 */
const LONGEST_IDLE = 10_000;
/** Milliseconds. TCP cuts answers anywhere: what comes without a pause is one piece. */
const PAUSE_BETWEEN_PIECES = 50;

interface OpenLine {
  readonly line: Line;
  /** The device's answer to the greeting, as hexadecimal text. */
  readonly greeted: Promise<string>;
  lastUse: number;
}
const lines = new Map<string, OpenLine>();

interface Piece {
  readonly address: string;
  /** Hexadecimal text. */
  readonly data: string;
}
const pieces = createListeners<Piece>();
const ends = createListeners<string>();

const onAddress =
  <Value>(add: (listener: (value: Value) => void) => () => void, addressOf: (value: Value) => string) =>
  (address: string, listener: (value: Value) => void): (() => void) =>
    add((value) => addressOf(value) === address && listener(value));

/** Listens to the device from now on. Gives the function that ends it. */
export const onPiece = onAddress(pieces.add, ({ address }: Piece) => address);
/** Calls the listener when the connection to the device has ended. */
export const onLineEnd = onAddress(ends.add, (address: string) => address);

/** Joins bytes that come without a pause into one piece. */
const gather = (tell: (data: string) => void) => {
  let data = "";
  let timer: TimerHandle;
  const flush = () => {
    clock.clearTimeout(timer);
    if (data) tell(data);
    data = "";
  };
  return {
    add: (bytes: Uint8Array): void => {
      data += hex(bytes);
      clock.clearTimeout(timer);
      timer = clock.setTimeout(flush, PAUSE_BETWEEN_PIECES);
    },
    flush,
  };
};

/** Collects the answer to a greeting until it is complete, so that no part of it is taken for the next answer. */
const hearAnswer = ({ isWholeAnswer }: Greeting) => {
  let heard = "";
  let isOver = false;
  let succeed = (_answer: string) => {};
  let fail = (_error: Error) => {};
  const answer = new Promise<string>((resolve, reject) => ([succeed, fail] = [resolve, reject]));
  // Without this, a connection that ends early would cause an unhandled rejection.
  answer.catch(() => {});
  return {
    answer,
    /** Adds bytes to the answer. False if it was complete before. */
    take(bytes: Uint8Array): boolean {
      if (isOver) return false;
      heard += hex(bytes);
      isOver = isWholeAnswer(heard);
      if (isOver) succeed(heard);
      return true;
    },
    end: () => fail(new Error("The device has not said who it is")),
  };
};

const forget = (address: string): Line | undefined => {
  const known = lines.get(address);
  if (lines.delete(address)) ends.tell(address);
  return known?.line;
};

/** Closes the line. What was written before still arrives. */
export const closeLine = (address: string): void => forget(address)?.end();
/** Closes the line and drops what is still on its way, so that it can be sent again. */
export const cutLine = (address: string): void => forget(address)?.cut();

const findLine = (address: string): OpenLine | undefined => {
  const known = lines.get(address);
  return known && clock.now() - known.lastUse < LONGEST_IDLE ? known : undefined;
};
export const hasLine = (address: string): boolean => findLine(address) !== undefined;

/** Gives the device's answer to the greeting, and whether the line is new. Fails when nobody answers. */
export async function openLine(
  to: SocketAddress,
  greeting: Greeting,
): Promise<{ readonly isNew: boolean; readonly answer: string }> {
  const { address } = to;
  const open = findLine(address);
  if (open) return { isNew: false, answer: await open.greeted };
  const old = lines.get(address);
  // Removed first, so that the end of this connection isn't reported: a new one follows at once.
  lines.delete(address);
  old?.line.end();
  const isCurrent = () => lines.get(address)?.line === line;
  const later = gather((data) => {
    if (isCurrent()) pieces.tell({ address, data });
  });
  const first = hearAnswer(greeting);
  const line = sockets.connect(to, {
    onBytes: (bytes) => first.take(bytes) || later.add(bytes),
    onEnd() {
      first.end();
      later.flush();
      if (isCurrent()) forget(address);
    },
  });
  const greet = async () => {
    await line.opened;
    await line.write(greeting.question);
    return first.answer;
  };
  const greeted = greet();
  lines.set(address, { line, greeted, lastUse: clock.now() });
  return { isNew: true, answer: await greeted };
}

/** Gives false when there is no line. */
export async function writeLine(address: string, text: string): Promise<boolean> {
  const known = lines.get(address);
  if (!known) return false;
  await known.line.write(text);
  known.lastUse = clock.now();
  return true;
}
