import type { IncomingMessage, Server } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import { virtualPrinters } from "../../app/platform/virtualDevices";
import type { VirtualPrinter } from "./virtualPrinter";

const bytesOf = (data: WebSocket.RawData): Buffer =>
  Array.isArray(data) ? Buffer.concat(data) : Buffer.from(data as Buffer);

/** Only pages of this machine, on whatever port they were served. */
const isFromHere = ({ headers }: IncomingMessage): boolean =>
  URL.parse(headers.origin ?? "")?.hostname === URL.parse(`http://${headers.host}`)?.hostname;

/**
 * What stands in for the local network where a page has none: lines to the virtual printers and nowhere else, and a search
 * that finds them. Gives the function that ends it.
 */
export function attachPrinters(http: Server, printers: readonly VirtualPrinter[]): () => void {
  const pages = new WebSocketServer({ noServer: true });

  const search = (page: WebSocket) =>
    page.on("message", (data) => {
      const answers = printers.map((printer) => printer.answerSearch(bytesOf(data)));
      for (const answer of answers) if (answer) page.send(answer);
    });

  const converse = (printer: VirtualPrinter) => (page: WebSocket) => {
    const conversation = printer.converse({
      answer: (text) => page.send(Buffer.from(text, "latin1")),
      end: () => page.close(),
    });
    page.on("message", (data) => conversation.receive(bytesOf(data)));
    page.on("close", () => conversation.close());
  };

  const findTarget = ({ pathname, searchParams }: URL) => {
    const name = pathname.slice(virtualPrinters.length + 1);
    if (name === "search") return search;
    const printer = printers.find(({ model }) => model.address === name);
    return printer?.isReachableAt(Number(searchParams.get("port"))) ? converse(printer) : undefined;
  };

  http.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const url = URL.parse(request.url ?? "", "http://localhost");
    // Others have their own paths.
    if (!url?.pathname.startsWith(`${virtualPrinters}/`)) return;
    const target = isFromHere(request) ? findTarget(url) : undefined;
    if (target) pages.handleUpgrade(request, socket, head, target);
    else socket.destroy();
  });

  return () => {
    for (const page of pages.clients) page.terminate();
  };
}
