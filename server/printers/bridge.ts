import type { Server } from "node:http";
import type { WebSocket } from "ws";
import { virtualPrinters } from "../../app/platform/virtualDevices";
import { attachPages } from "../virtual/attachPages";
import type { VirtualPrinter } from "./virtualPrinter";

const bytesOf = (data: WebSocket.RawData): Buffer =>
  Array.isArray(data) ? Buffer.concat(data) : Buffer.from(data as Buffer);

/**
 * Pages can't reach the local network, so this stands in for it: lines to the virtual printers and nowhere else, and a
 * search that finds them. Gives the function that ends it.
 */
export function attachPrinters(http: Server, printers: readonly VirtualPrinter[]): () => void {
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

  return attachPages(http, virtualPrinters, (name, parameters) => {
    if (name === "search") return search;
    const printer = printers.find(({ model }) => model.address === name);
    return printer?.isReachableAt(Number(parameters.get("port"))) ? converse(printer) : undefined;
  });
}
