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
  const line = new WebSocket(server.address.replace("http", "ws") + path, { origin: server.address });
  await once(line, "open");
  for (const text of ["null", "no JSON", ""]) line.send(text);
  // A frame that isn't masked, though those of pages have to be.
  line.send("broken", { mask: false });
  await once(line, "close");
  expect((await fetch(server.address + webHealthCheck)).status).toBe(200);
});

test("no device takes a condition that it can't be in", async () => {
  const set = async (device: string, body: object) =>
    (await fetch(`${server.address}${device}/set`, { method: "POST", body: JSON.stringify(body) })).status;
  const [probe] = server.probes;
  expect(await set(virtualScales, { changes: { format: "a poem" } })).toBe(400);
  expect(
    await set(virtualProbes, { deviceUuid: probe?.model.deviceUuid, changes: { surroundings: "soup" } }),
  ).toBe(400);
});
