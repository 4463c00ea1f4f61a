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

test("a browser that may not store anything says so", async () => {
  const profile = join(folder, "refused");
  mkdirSync(join(profile, "Default"), { recursive: true });
  const settings = { profile: { default_content_setting_values: { cookies: 2 } } };
  writeFileSync(join(profile, "Default", "Preferences"), JSON.stringify(settings));
  const tablet = await Tablet.open({ profile, address: server.address });
  await tablet.page.getByText("This browser does not let Kevra store anything.").waitFor();
  await tablet.close();
});
