import type { Socket } from "socket.io-client";
import { clock } from "../../platform/clock";
import { serialiseError } from "./serialiseError";

interface LogRecord {
  readonly tags?: readonly unknown[];
  readonly args: readonly unknown[];
  readonly level?: string;
}

let url = "";
let port: number | string = 0;
let socket: Socket | undefined;
/** Ends the attempt that is under way. */
let giveUp: () => void = () => {};

const isConnected = (): boolean => socket?.connected ?? false;

/** Errors travel in the form that is safe to tell. */
const toPlain = (value: unknown): unknown =>
  JSON.parse(
    JSON.stringify(value, (_key, part: unknown) => (part instanceof Error ? serialiseError(part) : part)) ??
      "null",
  );

/** The client would keep what it can't send, for as long as the console is away. So that is left out. */
const send = (event: "log" | "warn" | "error", value: unknown): void => {
  if (!isConnected()) return;
  try {
    socket?.emit(event, toPlain(value));
  } catch {
    // A failure is ignored, since whoever logs is in the middle of other work.
  }
};

const disconnect = (): void => {
  socket?.close();
  giveUp();
};

/**
 * Resolves with true once the console answers, and with false when another call has ended the attempt before. Until then the
 * client goes on trying.
 */
const init = async (host: string, hostPort: number | string, token?: string): Promise<boolean> => {
  disconnect();
  url = host;
  port = hostPort;
  let isWanted = true;
  const ended = new Promise<boolean>((resolve) => {
    giveUp = () => {
      isWanted = false;
      resolve(false);
    };
  });
  // Few devices ever need it.
  const client = await import("socket.io-client").catch(() => null);
  if (!client || !isWanted) return false;
  const opened = client.io(`${host}:${hostPort}`, {
    forceNew: true,
    // Tries seldom after a while, so that a forgotten console costs next to nothing.
    reconnectionDelayMax: 60_000,
    ...(token?.trim() && { query: { token } }),
  });
  socket = opened;
  const answered = new Promise<boolean>((resolve) => {
    for (const event of ["connect", "connected"]) opened.once(event, () => resolve(opened.connected));
  });
  return Promise.race([answered, ended]);
};

/** Lets a developer see from afar what the application does, on a console server of their own. */
export const RemoteConsoleManager = {
  init,
  disconnect,
  isConnected,
  getConnectionInfo: () => ({ host: url, port, isConnected: isConnected() }),

  log: (value: unknown): void => send("log", value),
  warn: (value: unknown): void => send("warn", value),
  error: (value: unknown): void => send("error", value),
  /** The event stays "log", whatever the level. */
  logNew: ({ tags, args, level = "log" }: LogRecord): void =>
    send("log", { level, ts: clock.now(), tags, args }),
};
