import type { Line, LineEvents } from "./types";

/** The part of a socket that Node and the library for Android and iOS have in common. */
interface TcpSocket {
  on(event: "connect" | "close", listener: () => void): unknown;
  on(event: "data", listener: (data: Uint8Array | string) => void): unknown;
  on(event: "error", listener: (error: Error) => void): unknown;
  setKeepAlive(enable: boolean): unknown;
  write(text: string, encoding: "utf8", callback: (error?: Error | null) => void): unknown;
  end(): unknown;
  destroy(): unknown;
}

/** Makes a line of a socket that begins to connect. */
export function createTcpLine(socket: TcpSocket, { onBytes, onEnd }: LineEvents): Line {
  let end = (_reason: Error): void => {};
  const ended = new Promise<never>((_resolve, reject) => {
    end = reject;
  });
  ended.catch(() => onEnd());

  socket.on("data", (data) => {
    if (typeof data !== "string") onBytes(data);
  });
  // Not every platform closes what has failed.
  socket.on("error", end);
  socket.on("close", () => end(new Error("The line has ended")));
  const opened = new Promise<void>((resolve) => {
    socket.on("connect", () => {
      // A device that is switched off doesn't close its connection. Only this notices that it is gone.
      socket.setKeepAlive(true);
      resolve();
    });
  });
  return {
    opened: Promise.race([opened, ended]),
    write(text) {
      const written = new Promise<void>((resolve, reject) => {
        socket.write(text, "utf8", (error) => (error ? reject(error) : resolve()));
      });
      return Promise.race([written, ended]);
    },
    // Waits until the socket is connected: before that, the library for Android and iOS ignores the call, and the
    // connection would stay open.
    end: () => void opened.then(() => socket.end()),
    cut: () => void socket.destroy(),
  };
}
