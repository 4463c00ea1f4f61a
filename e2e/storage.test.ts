import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, test } from "vitest";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-storage-"));
let server: LocalServer;

beforeAll(async () => {
  server = await LocalServer.start(join(folder, "server"));
});
afterAll(async () => {
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

test("on a full device a photo says that there is no room, and can be taken once there is some", async () => {
  const tablet = await Tablet.open({ profile: join(folder, "full"), address: server.address });
  const { page } = tablet;
  await tablet.connect("HARBOR");
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Opening kitchen");
  const devTools = await page.context().newCDPSession(page);
  const setQuota = (quotaSize?: number) =>
    devTools.send("Storage.overrideQuotaForOrigin", { origin: server.address, quotaSize });

  await setQuota(1);
  await tablet.press("Photo of the walk-in shelves Take photo button", "Take Picture");
  await page.getByText("This device has no free storage left.").first().waitFor();
  await setQuota();
  await tablet.press("Take Picture", "Save");
  await page.getByRole("button", { name: "Item photo result" }).waitFor();
  await tablet.close();
});

test("a browser that may not store anything says so", async () => {
  const profile = join(folder, "refused");
  mkdirSync(join(profile, "Default"), { recursive: true });
  const settings = { profile: { default_content_setting_values: { cookies: 2 } } };
  writeFileSync(join(profile, "Default", "Preferences"), JSON.stringify(settings));
  const tablet = await Tablet.open({ profile, address: server.address });
  await tablet.page.getByText("This browser does not let Kevra store anything.").waitFor();
  await tablet.close();
});
