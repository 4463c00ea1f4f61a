import { clock, type TimerHandle } from "../../../platform/clock";
import { hex } from "../../../platform/hex";
import { createListeners } from "../../../platform/listeners";
import { type Line, type SocketAddress, sockets } from "../../../platform/sockets";

// The lines to devices in the local network, by address. They stay open between two messages.

/** Milliseconds. A printer that was switched off still takes what is sent on an old line, and prints nothing. */
const LONGEST_IDLE = 10_000;
/** Milliseconds. TCP cuts answers anywhere: what comes without a pause is one piece. */
const PAUSE_BETWEEN_PIECES = 50;

interface OpenLine {
  readonly line: Line;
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

/** Hears what the device says from now on. Gives the function that ends it. */
export const onPiece = onAddress(pieces.add, ({ address }: Piece) => address);
/** Hears when there is no line to the device any more. */
export const onLineEnd = onAddress(ends.add, (address: string) => address);

/** Puts together what belongs together. */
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

const forget = (address: string): Line | undefined => {
  const known = lines.get(address);
  if (lines.delete(address)) ends.tell(address);
  return known?.line;
};

/** What was written still arrives. */
export const closeLine = (address: string): void => forget(address)?.end();
/** What is still on its way is dropped, so that it can be sent again. */
export const cutLine = (address: string): void => forget(address)?.cut();

/** Gives whether the line is new. Fails when nobody listens there. */
export async function openLine(to: SocketAddress): Promise<boolean> {
  const { address } = to;
  const known = lines.get(address);
  if (known && clock.now() - known.lastUse < LONGEST_IDLE) {
    await known.line.opened;
    return false;
  }
  // Nobody has to hear of an end that is none.
  lines.delete(address);
  known?.line.end();
  const isCurrent = () => lines.get(address)?.line === line;
  const answer = gather((data) => {
    if (isCurrent()) pieces.tell({ address, data });
  });
  const line = sockets.connect(to, {
    onBytes: answer.add,
    onEnd() {
      answer.flush();
      if (isCurrent()) forget(address);
    },
  });
  lines.set(address, { line, lastUse: clock.now() });
  await line.opened;
  return true;
}

/** Gives whether there was a line. */
export async function writeLine(address: string, text: string): Promise<boolean> {
  const known = lines.get(address);
  if (!known) return false;
  await known.line.write(text);
  known.lastUse = clock.now();
  return true;
}
