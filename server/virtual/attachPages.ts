import type { IncomingMessage, Server } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";

/** Only pages of this machine may connect, from any port. */
const isFromHere = ({ headers }: IncomingMessage): boolean =>
  URL.parse(headers.origin ?? "")?.hostname === URL.parse(`http://${headers.host}`)?.hostname;

type Converse = (page: WebSocket) => void;

/**
 * Opens lines from pages to virtual devices, whose addresses begin with `path`. `findTarget` gets the rest of the
 * address. Gives the function that ends the lines.
 */
export function attachPages(
  http: Server,
  path: string,
  findTarget: (name: string, parameters: URLSearchParams) => Converse | undefined,
): () => void {
  const pages = new WebSocketServer({ noServer: true });
  http.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const url = URL.parse(request.url ?? "", "http://localhost");
    // Other addresses belong to other listeners.
    if (!url?.pathname.startsWith(`${path}/`)) return;
    const name = url.pathname.slice(path.length + 1);
    const target = isFromHere(request) ? findTarget(name, url.searchParams) : undefined;
    if (!target) return void socket.destroy();
    pages.handleUpgrade(request, socket, head, (page) => {
      // A message that breaks the rules of WebSockets closes its line. Without a listener it would end the server.
      page.on("error", () => undefined);
      target(page);
    });
  });
  return () => {
    for (const page of pages.clients) page.terminate();
  };
}
