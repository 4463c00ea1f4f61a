/*
 * Adds a printer in the settings, makes it the default for one label size, and restarts the
 * application before printing. The label has to come out at that printer, which shows that the
 * choice outlived the restart.
 */
import { expect, test } from "vitest";
import { virtualPrinters } from "../app/platform/virtualDevices";
import { openLocation } from "./location";

const { server, open } = await openLocation();
let tablet = await open("tablet");

/** It stands in the location, and this device does not print on it. */
const PREP_ROOM = { serial: "D8J202100043", address: "192.168.20.43" };
/**
 * The virtual printer answers with success once it has this label, so the test can poll for it.
 */
const isLabelOut = async () =>
  (await fetch(`${server.address}${virtualPrinters}/label/${PREP_ROOM.address}/0`)).ok;

test("a printer that somebody adds gets the labels of its size, also after a restart", async () => {
  const { page } = tablet;
  await page.getByRole("link", { name: "Settings" }).click();
  await page.getByRole("button", { name: /^Printers/ }).click();
  await page.getByRole("button", { name: new RegExp(`^${PREP_ROOM.serial}`) }).click();
  await tablet.press("Continue");
  await page.getByRole("textbox", { name: "Name" }).fill("Pass");
  await page.getByRole("radio", { name: "3x2" }).click();
  await tablet.press("Save", "Set as default for 3x2", "Set as default");
  // The choice has gone through when its button disappears, and closing has to wait for that.
  await page.getByRole("button", { name: "Set as default for 3x2" }).waitFor({ state: "hidden" });

  await tablet.close();
  // The same name opens the same profile, so the printer is known from what was stored.
  tablet = await open("tablet");
  await tablet.page.getByRole("link", { name: "Labels" }).click();
  await tablet.press("Grab & go", "Chowder, pint");
  await expect.poll(isLabelOut).toBe(true);
});
