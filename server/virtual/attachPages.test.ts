/*
 * Sends malformed input to the virtual devices of a running local server and checks that it is
 * refused without harm to the server. WebSocket lines get broken messages, and the devices' set
 * addresses get impossible values.
 */
import { once } from "node:events";
import { expect, test } from "vitest";
import { WebSocket } from "ws";
import { webHealthCheck } from "../../app/core/constants";
import { virtualPrinters, virtualProbes, virtualScales } from "../../app/platform/virtualDevices";
import { startLocalServer } from "../../app/testing/localServer.node";

const server = await startLocalServer();
const printer = server.printers[0]!.model.address;

test.each([
  `${virtualPrinters}/search`,
  `${virtualPrinters}/${printer}?port=9100`,
  `${virtualProbes}/air`,
  `${virtualScales}/ports`,
  `${virtualScales}/${server.scale.portId}?baudRate=9600`,
])("a broken message to %s ends only its own line", async (path) => {
  // The origin is given because a line is accepted only if its hostname equals that of the host.
  const line = new WebSocket(server.address.replace("http", "ws") + path, { origin: server.address });
  await once(line, "open");
  for (const text of ["null", "no JSON", ""]) line.send(text);
  // A frame that isn't masked, though those of pages have to be.
  line.send("broken", { mask: false });
  // The unmasked frame breaks the protocol, which closes the line; the health check then shows
  // that the server outlived it.
  await once(line, "close");
  expect((await fetch(server.address + webHealthCheck)).status).toBe(200);
});

test.each([
  [virtualScales, { format: "a poem" }],
  [virtualScales, { load: "a pumpkin" }],
  [virtualProbes, { surroundings: "soup" }],
  [virtualProbes, { air: "fresh" }],
])("no device of %s takes %o", async (device, changes) => {
  const body = JSON.stringify({ deviceUuid: server.probes[0]?.model.deviceUuid, changes });
  expect((await fetch(`${server.address}${device}/set`, { method: "POST", body })).status).toBe(400);
});
