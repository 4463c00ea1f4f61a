/*
 * Starts a local server and speaks to its first printer from outside: HTTP changes the printer's
 * condition and fetches its labels, and a WebSocket carries the commands. Both tests share this
 * one printer, so a label of the first is still there in the second.
 */
import { expect, test } from "vitest";
import { WebSocket } from "ws";
import { testMessage } from "../../app/peripherals/zebra/testMessage";
import { virtualPrinters } from "../../app/platform/virtualDevices";
import { startLocalServer } from "../../app/testing/localServer.node";

const server = await startLocalServer();
const [printer] = server.printers;
const { address } = printer?.model ?? expect.fail("The demo has no printer");
const page = server.address + virtualPrinters;

const change = (changes: object) =>
  fetch(`${page}/set`, { method: "POST", body: JSON.stringify({ address, changes }) });

/** Tells whether the line was opened. */
const say = (text: string, origin: string) =>
  new Promise<boolean>((resolve) => {
    const line = new WebSocket(`${page.replace("http", "ws")}/${address}?port=9100`, { origin });
    // A label gets no answer, so `~HI` follows it: what comes back shows that the text before it
    // has been read.
    line.on("open", () => line.send(`${text}~HI\n`));
    line.on("message", () => {
      line.close();
      resolve(true);
    });
    line.on("error", () => resolve(false));
  });

test("people see what is printed, and bring a printer into trouble and out of it", async () => {
  expect(await (await fetch(page)).text()).toContain("<title>Printers of the demo</title>");
  await change({ labelsLeft: 0 });
  expect(await say(testMessage("Soup", {}), server.address)).toBe(true);
  expect([printer?.labels.length, printer?.waiting]).toEqual([0, 1]);
  // The label still waits, so number 0 does not exist yet.
  expect((await fetch(`${page}/label/${address}/0`)).status).toBe(404);
  // JSON has no `Infinity`, so null stands for a roll without end.
  await change({ labelsLeft: null });
  const label = await fetch(`${page}/label/${address}/0`);
  expect([label.headers.get("content-type"), await label.text()]).toEqual([
    "image/svg+xml",
    expect.stringContaining(">Soup</text>"),
  ]);
});

test("only pages of this machine reach the printers", async () => {
  expect(await say(testMessage("From afar", {}), "https://elsewhere.example")).toBe(false);
  expect(printer?.labels.flatMap(({ texts }) => texts)).not.toContain("From afar");
});
