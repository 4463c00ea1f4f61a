import type { IncomingMessage, Server } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";

/** Only pages of this machine, on whatever port they were served. */
const isFromHere = ({ headers }: IncomingMessage): boolean =>
  URL.parse(headers.origin ?? "")?.hostname === URL.parse(`http://${headers.host}`)?.hostname;

type Converse = (page: WebSocket) => void;

/**
 * Lines from pages to devices that stand nowhere, under one path and nowhere else. `findTarget` gets what follows it.
 * Gives the function that ends them.
 */
export function attachPages(
  http: Server,
  path: string,
  findTarget: (name: string, parameters: URLSearchParams) => Converse | undefined,
): () => void {
  const pages = new WebSocketServer({ noServer: true });
  http.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const url = URL.parse(request.url ?? "", "http://localhost");
    // Others have their own paths.
    if (!url?.pathname.startsWith(`${path}/`)) return;
    const name = url.pathname.slice(path.length + 1);
    const target = isFromHere(request) ? findTarget(name, url.searchParams) : undefined;
    if (target) pages.handleUpgrade(request, socket, head, target);
    else socket.destroy();
  });
  return () => {
    for (const page of pages.clients) page.terminate();
  };
}
