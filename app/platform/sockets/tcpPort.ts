import type { Hear } from "./types";

/** The part of an incoming connection that Node and the library for Android and iOS have in common. */
interface Visitor {
  on(event: "data", listener: (data: Uint8Array | string) => void): unknown;
  on(event: "close", listener: () => void): unknown;
  on(event: "error", listener: (error: Error) => void): unknown;
  write(text: string): unknown;
  destroy(): unknown;
}

interface TcpServer {
  on(event: "connection", listener: (visitor: Visitor) => void): unknown;
  on(event: "error", listener: (error: Error) => void): unknown;
  listen(at: { readonly host: string; readonly port: number }, callback: () => void): unknown;
  close(): unknown;
}

/** Both libraries give buffers, which are texts in UTF-8 when they are asked. */
const textOf = (data: { toString(): string }): string => data.toString();

export const openTcpPort = (
  server: TcpServer,
  at: { readonly host: string; readonly port: number },
  hear: Hear,
): Promise<() => void> =>
  new Promise((resolve, reject) => {
    const visitors = new Set<Visitor>();
    server.on("connection", (visitor) => {
      visitors.add(visitor);
      visitor.on("close", () => void visitors.delete(visitor));
      // An error means that the other side has gone, so the connection is only closed.
      visitor.on("error", () => void visitor.destroy());
      visitor.on("data", (data) => hear(textOf(data), (text) => void visitor.write(text)));
    });
    server.on("error", reject);
    server.listen(at, () =>
      resolve(() => {
        server.close();
        for (const visitor of visitors) visitor.destroy();
      }),
    );
  });
