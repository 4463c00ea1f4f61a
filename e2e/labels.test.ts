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

/** The printer with the small labels, and the one with the large ones. */
const KITCHEN_LINE = "192.168.20.41";
const COUNTER = "192.168.20.42";
const isThere = async (number: number, printer = KITCHEN_LINE) =>
  (await fetch(`${server.address}${virtualPrinters}/label/${printer}/${number}`)).ok;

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

test("a label that asks for a weight comes out once it has it", async () => {
  const press = (name: string) => tablet.page.getByRole("button", { name, exact: true }).click();
  await press("Grab & go");
  await press("Lobster salad, by weight");
  await press("Print");
  await tablet.page.getByText("Weigh it first").waitFor();
  await press("2");
  await press("Print");
  await expect.poll(() => isThere(0, COUNTER)).toBe(true);
});
