import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { MOST_SCRIPT, noteFirstFrame, readFirstScripts, ROW, totalOf } from "./firstScreen";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-scripts-"));
let server: LocalServer;
let tablet: Tablet;
const complaints: string[] = [];
/** On a busy machine a printer may not answer in time. The application then gives up the line, and the browser says so. */
const GIVEN_UP = /\/virtual\/printers\/.* closed before the connection is established/;

beforeAll(async () => {
  server = await LocalServer.start(join(folder, "server"));
  tablet = await Tablet.open({ profile: join(folder, "profile"), address: server.address });
  tablet.page.on("console", (message) => {
    if (!GIVEN_UP.test(message.text())) complaints.push(message.text());
  });
  tablet.page.on("pageerror", ({ message }) => complaints.push(message));
  await tablet.connect("HARBOR");
  await tablet.page.locator(ROW).first().waitFor();
});
afterAll(async () => {
  await tablet.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

test("the script for the first screen keeps to its budget, and the browser has nothing to complain of", async () => {
  const { page } = tablet;
  await page.addInitScript(noteFirstFrame, ROW);
  await page.reload();
  const scripts = await readFirstScripts(page);
  const total = Math.ceil(totalOf(scripts));
  const parts = [...scripts].map(([name, size]) => `${name} ${Math.ceil(size)} KB`).join(", ");
  expect(
    total,
    `The first screen needs ${total} KB of script, compressed, and may need ${MOST_SCRIPT}: ${parts}. What it can do without is loaded in a function, as in every area.ts`,
  ).toBeLessThanOrEqual(MOST_SCRIPT);
  expect(complaints).toEqual([]);
});

test("a screen in whose place a guest network gave its own page comes when somebody tries again", async () => {
  const { page } = tablet;
  // As on a device's first page, while the service worker still gathers the scripts.
  const devTools = await page.context().newCDPSession(page);
  await devTools.send("Network.enable");
  await devTools.send("Network.setBypassServiceWorker", { bypass: true });
  await devTools.send("Network.setCacheDisabled", { cacheDisabled: true });
  await server.addFault({ kind: "rubbish", path: "/assets/Logbook-" });
  // Slow enough for the service worker to find the page still blank.
  await server.addFault({ kind: "slow", milliseconds: 500, path: "/assets/index-" });
  await page.reload();
  await tablet.openArea("Logbook");
  const tryAgain = page.getByRole("button", { name: "Try again" });
  await tryAgain.waitFor();
  await server.clearFaults();
  await tryAgain.click();
  await page.getByRole("heading", { name: "Logbook" }).first().waitFor();
  await devTools.detach();
});

test("a page that stayed blank, as a guest network gave its own in place of each script, opens at the next load", async () => {
  await server.addFault({ kind: "rubbish", path: "/assets/" });
  const visitor = await Tablet.open({ profile: join(folder, "visitor"), address: server.address });
  await server.clearFaults();
  await visitor.page.reload();
  await visitor.page.getByRole("button", { name: "Connect to a location" }).waitFor();
  await visitor.close();
});

test("a guest network's page is never kept in place of a file, and the next try brings that", async () => {
  const { page } = tablet;
  await page.reload();
  const devTools = await page.context().newCDPSession(page);
  await devTools.send("Network.clearBrowserCache");
  const readLetters = () =>
    page.evaluate(async () => (await fetch("/pdf/cmaps/78-H.bcmap")).headers.get("Content-Type"));
  // Under another address the service worker counts as another version. All its files but two are here already.
  const isInstalled = () =>
    page.evaluate(async () => {
      const registration = await navigator.serviceWorker.register("/sw.js?next").catch(() => null);
      const version = registration?.installing;
      if (version) await new Promise((resolve) => version.addEventListener("statechange", resolve));
      return version?.state === "installed";
    });
  await page.evaluate(async () => {
    for (const name of await caches.keys()) {
      const files = await caches.open(name);
      for (const file of await files.keys())
        if (/\/(index\.html|assets\/About-)/.test(file.url)) await files.delete(file);
    }
  });
  await server.addFault({ kind: "rubbish", path: "/pdf/", times: 1 });
  expect([await readLetters(), await readLetters()]).toEqual(["text/html", "application/octet-stream"]);
  // The first is the service worker itself. The browser also asks for it when it looks for a new version, so no number of
  // times would do.
  for (const path of ["/sw.js", "/index.html", "/assets/About-"]) {
    await server.addFault({ kind: "rubbish", path });
    expect(await isInstalled(), path).toBe(false);
    await server.clearFaults();
  }
  expect(await isInstalled()).toBe(true);
});
