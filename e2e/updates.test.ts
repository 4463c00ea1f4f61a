/*
 * Checks how a tablet moves from one version of the web application to the next by its service
 * worker. A small server gives out the built files, but the page and the worker's list of files
 * are rewritten at each request from `version` and `script`, so a test publishes a version by
 * setting these variables. The tests share them and the server, and the second closes that server,
 * so it has to stay the last.
 */
import { mkdtempSync, readFileSync, rmSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { afterAll, beforeAll, expect, test } from "vitest";
import { Tablet } from "./tablet";

const built = fileURLToPath(new URL("../dist/web", import.meta.url));
const folder = mkdtempSync(join(tmpdir(), "kevra-updates-"));

/** What is served now. */
let version = 1;
/** What each version's page does when it starts. */
let script = "";
/** Ends the download of the third version. */
let finish: (() => void) | undefined;

/** The built service worker, which keeps one page and one file of each version in place of the application. */
const readWorker = () => {
  // The page keeps its address in all versions, so its revision tells them apart. The other file
  // has the version in its name and needs none.
  const files = [
    { url: "index.html", revision: String(version) },
    { url: `assets/version${version}.txt`, revision: null },
  ];
  const text = readFileSync(join(built, "sw.js"), "utf8");
  return text.replace(/\[\{url:.*?\]/s, JSON.stringify(files));
};

/** The built page, which begins with a script of the test in place of the application's. */
const readPage = () =>
  readFileSync(join(built, "index.html"), "utf8")
    .replace("<title>Kevra", `<title>Version ${version}`)
    .replace(/<script type="module".*?<\/script>/, `<script type="module">${script}</script>`);

/**
 * Addresses without a file of their own get the page, even `/assets/version1.txt`, whose text
 * therefore names the version that was current when it was fetched. The first request for the
 * third version's file is left unanswered until `finish` is called; later ones get the page.
 */
const server = createServer(({ url = "/" }, response) => {
  const { pathname } = new URL(url, "http://localhost");
  if (pathname.endsWith(".js")) {
    response.setHeader("Content-Type", "text/javascript");
    response.end(pathname === "/sw.js" ? readWorker() : readFileSync(join(built, pathname)));
  } else if (pathname === "/assets/version3.txt" && !finish) finish = () => response.end();
  else response.setHeader("Content-Type", "text/html").end(readPage());
});

let address = "";
beforeAll(async () => {
  await new Promise<void>((resolve) => void server.listen(0, resolve));
  address = `http://localhost:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  server.close();
  rmSync(folder, { recursive: true, force: true });
});

test("a tablet that stays blank, as its version dies at its start, takes the next one, however slowly that starts", async () => {
  script = "throw new Error()";
  const tablet = await Tablet.open({ profile: join(folder, "blank"), address, time: Date.now() });
  const { page } = tablet;
  await page.waitForFunction(() => navigator.serviceWorker.controller?.state === "activated");
  version = 2;
  script = `setTimeout(() => document.getElementById("root").append("It runs"), 60_000)`;
  const waitAndRead = async () => {
    // The second version writes after 60 seconds of the page's clock, so it takes about four of
    // these polls once it has loaded.
    await page.clock.runFor(15_000);
    return page.locator("#root").innerText();
  };
  await expect.poll(waitAndRead).toBe("It runs");
  expect(await page.title()).toBe("Version 2");
  await tablet.close();
});

test("a version that starts leaves their files to the open page and to the next version, until nobody needs them", async () => {
  version = 1;
  script = `document.getElementById("root").append("It runs")`;
  const tablet = await Tablet.open({ profile: join(folder, "open"), address });
  const { page } = tablet;
  const bring = async (next: number) => {
    version = next;
    // The update isn't awaited, since that of the third version hangs until its file has arrived.
    await page.evaluate(async () => void (await navigator.serviceWorker.register("/sw.js")).update());
  };
  const isWaiting = () =>
    page.evaluate(async () => Boolean((await navigator.serviceWorker.getRegistration())?.waiting));
  const startWaiting = () =>
    page.evaluate(async () => {
      const { waiting } = (await navigator.serviceWorker.getRegistration()) ?? {};
      // Listening comes before the message, so that the change of state can't be missed.
      const started = new Promise((resolve) => waiting?.addEventListener("statechange", resolve));
      waiting?.postMessage({ type: "SKIP_WAITING" });
      await started;
    });

  const files = () =>
    page.evaluate(async () => {
      const [store = ""] = await caches.keys();
      const kept = await (await caches.open(store)).keys();
      return kept.map(({ url }) => new URL(url).pathname);
    });

  await bring(1);
  await page.waitForFunction(() => navigator.serviceWorker.controller?.state === "activated");
  await bring(2);
  await expect.poll(isWaiting).toBe(true);
  await bring(3);
  await expect.poll(() => finish).toBeDefined();
  await startWaiting();
  await page.waitForFunction(() => navigator.serviceWorker.controller?.state === "activated");
  // The server would answer with version 3 by now, so the text of version 1 can only come from the
  // files that the tablet has kept.
  const old = page.evaluate(async () => (await fetch("/assets/version1.txt")).text());
  expect(await old).toContain("Version 1");
  finish?.();
  // Now and then a browser takes five minutes to start a version, and gives up the download of the next one meanwhile.
  await bring(3);
  await expect.poll(isWaiting).toBe(true);
  await startWaiting();

  // `close` waits for open connections, so these go first. With the server gone, the reload has to
  // be served from the tablet's own files.
  server.closeAllConnections();
  await new Promise((resolve) => server.close(resolve));
  await page.reload();
  expect(await page.title()).toBe("Version 3");
  await page.evaluate(() => navigator.serviceWorker.controller?.postMessage({ type: "DELETE_OLD_FILES" }));
  await expect.poll(files).toEqual(["/index.html", "/assets/version3.txt"]);
  await tablet.close();
});
