import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { virtualPrinters } from "../app/platform/virtualDevices";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-printers-"));
const server = await LocalServer.start(join(folder, "server"));
const open = () => Tablet.open({ profile: join(folder, "tablet"), address: server.address });
let tablet = await open();
afterAll(async () => {
  await tablet.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

/** It stands in the location, and this device does not print on it. */
const PREP_ROOM = { serial: "D8J202100043", address: "192.168.20.43" };
const isLabelOut = async () =>
  (await fetch(`${server.address}${virtualPrinters}/label/${PREP_ROOM.address}/0`)).ok;

test("a printer that somebody adds gets the labels of its size, also after a restart", async () => {
  await tablet.connect("HARBOR");
  const { page } = tablet;
  await page.getByRole("link", { name: "Settings" }).click();
  await page.getByRole("button", { name: /^Printers/ }).click();
  await page.getByRole("button", { name: new RegExp(`^${PREP_ROOM.serial}`) }).click();
  await tablet.press("Continue");
  await page.getByRole("textbox", { name: "Name" }).fill("Pass");
  await page.getByRole("radio", { name: "3x2" }).click();
  await tablet.press("Save", "Set as default for 3x2", "Set as default");
  await page.getByRole("button", { name: "Set as default for 3x2" }).waitFor({ state: "hidden" });

  await tablet.close();
  tablet = await open();
  await tablet.page.getByRole("link", { name: "Labels" }).click();
  await tablet.press("Grab & go", "Chowder, pint");
  await expect.poll(isLabelOut).toBe(true);
});
