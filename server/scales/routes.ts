/*
 * Puts one virtual scale on a web server and keeps its browser pages up to date. Requests to set
 * or zero it change the scale, and its change callback then sends the port list to the sockets on
 * "ports" and tells the watchers of the scale's own page. A socket opened under the current port
 * id gets the scale's lines instead, until it closes or the scale is unplugged.
 */
import type { Server } from "node:http";
import type { WebSocket } from "ws";
import { isRecord } from "../../app/core/records/json";
import { virtualScales } from "../../app/platform/virtualDevices";
import { Refusal, type Routes } from "../http/call";
import { attachPages } from "../virtual/attachPages";
import { createWatchedPage } from "../virtual/watchedPage";
import page from "./page.html?raw";
import { scaleLines } from "./scaleLines";
import { type ScaleCondition, VirtualScale } from "./virtualScale";

const TIME_BETWEEN_LOOKS = 250;

/** The scale of a server, and the page on which people put something on it. */
export function createScale(serial: string) {
  const pages = new Set<WebSocket>();
  // Sends the whole list and not the difference: an unplugged scale is an empty list, and one
  // plugged in again comes with a new id.
  const tellPorts = (socket: WebSocket) => {
    const { portId } = scale;
    socket.send(JSON.stringify(portId ? [{ id: portId, serial }] : []));
  };
  // The callback uses `watched`, which is declared further down. That works because the scale
  // calls it from `set` and `setZero`, not while it is constructed.
  const scale: VirtualScale = new VirtualScale(serial, () => {
    pages.forEach(tellPorts);
    watched.tellWatchers();
  });
  const describe = () => ({ ...scale.condition, display: scale.display, isHeard: scale.isHeard });
  const watched = createWatchedPage(virtualScales, page, describe, TIME_BETWEEN_LOOKS);

  const tellOfPorts = (socket: WebSocket) => {
    pages.add(socket);
    socket.on("close", () => pages.delete(socket));
    tellPorts(socket);
  };
  const talkTo = (baudRate: number) => (socket: WebSocket) => {
    // Either side can end the line. Unplugging closes the socket, whose close event then runs
    // `stop` once more.
    const stop = scale.talk(
      baudRate,
      (piece) => socket.send(piece),
      () => socket.close(),
    );
    socket.on("close", stop);
  };

  const routes: Routes = {
    ...watched.routes,
    [`POST ${virtualScales}/set`]: ({ body }) => {
      const changes: Partial<ScaleCondition> = isRecord(body.changes) ? body.changes : {};
      const { format, load = 0 } = changes;
      // The default of 0 serves this check alone. `changes` goes on as it came, so a request
      // without a load leaves the load as it is. Text such as "500" is refused.
      if (!Number.isFinite(load)) throw new Refusal(400, "That is no weight");
      // Inherited names such as "toString" don't count as formats, since the scale later calls
      // what it finds under this name.
      if (format !== undefined && !Object.hasOwn(scaleLines, format))
        throw new Refusal(400, "No such format");
      scale.set(changes);
      return { body: {} };
    },
    [`POST ${virtualScales}/zero`]: () => {
      scale.setZero();
      return { body: {} };
    },
  };
  return {
    scale,
    routes,
    /** Opens the lines from pages to the scale. Gives the function that ends them. */
    attach: (http: Server) =>
      attachPages(http, virtualScales, (name, parameters) => {
        if (name === "ports") return tellOfPorts;
        // An id from before the scale was last unplugged no longer matches, so a page has to take
        // the new one from "ports".
        return name === scale.portId ? talkTo(Number(parameters.get("baudRate"))) : undefined;
      }),
  };
}
