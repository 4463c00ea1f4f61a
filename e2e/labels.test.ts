import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { virtualPrinters } from "../app/platform/virtualDevices";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-labels-"));
const server = await LocalServer.start(join(folder, "server"));
const tablet = await Tablet.open({ profile: join(folder, "tablet"), address: server.address });
afterAll(async () => {
  await tablet.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** Of the printer with the small labels. */
const KITCHEN_LINE = `${virtualPrinters}/label/192.168.20.41`;
const isThere = async (number: number) => (await fetch(`${server.address}${KITCHEN_LINE}/${number}`)).ok;

test("each tap on a label brings one out of the printer", async () => {
  const { page } = tablet;
  await tablet.connect("HARBOR");
  await page.getByRole("link", { name: "Labels" }).click();
  const tile = page.getByRole("button", { name: "Clam chowder", exact: true });
  for (let tap = 0; tap < 10; tap++) await tile.click();
  await expect.poll(() => isThere(9)).toBe(true);
  await page.getByRole("button", { name: "Sliced tomatoes", exact: true }).click();
  await expect.poll(() => isThere(10)).toBe(true);
  expect(await isThere(11)).toBe(false);
});
