import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { MOST_SCRIPT, noteFirstFrame, readFirstScripts, ROW, totalOf } from "./firstScreen";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-script-"));
let server: LocalServer;
let tablet: Tablet;

beforeAll(async () => {
  server = await LocalServer.start(join(folder, "server"));
  tablet = await Tablet.open({ profile: join(folder, "profile"), address: server.address });
});
afterAll(async () => {
  await tablet.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

test("the script for the first screen keeps to its budget, and misses nothing that was left out of it", async () => {
  const { page } = tablet;
  const complaints: string[] = [];
  page.on("console", (message) => {
    // A slow machine hears of scripts that are there long before their turn.
    if (!message.text().includes("was preloaded")) complaints.push(message.text());
  });
  page.on("pageerror", ({ message }) => complaints.push(message));
  await tablet.connect("HARBOR");
  await page.locator(ROW).first().waitFor();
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
