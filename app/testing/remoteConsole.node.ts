/*
 * Runs a socket.io server on this machine that records the query of each connection and the events
 * it receives, for a test to compare.
 */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { Server } from "socket.io";
import { onTestFinished } from "vitest";

/** Starts a developer's console, which keeps all messages in their order. */
export async function startConsole(port = 0) {
  const http = createServer();
  const io = new Server(http, { cors: { origin: "*" } });
  const heard: [event: string, value: unknown][] = [];
  const queries: Readonly<Record<string, unknown>>[] = [];
  io.on("connection", (socket) => {
    queries.push(socket.handshake.query);
    // Only the first argument of an event is kept.
    socket.onAny((event: string, value: unknown) => heard.push([event, value]));
  });
  // With port 0 the system chooses one, so the result reads the real port after this wait.
  await new Promise<void>((resolve) => http.listen(port, "127.0.0.1", resolve));
  const close = () => io.close();
  onTestFinished(close);
  return { host: "http://127.0.0.1", port: (http.address() as AddressInfo).port, heard, queries, close };
}
