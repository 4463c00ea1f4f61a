import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { damageLocationDatabase } from "./databaseFiles";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-damaged-"));
const profile = join(folder, "profile");
let server: LocalServer;

beforeAll(async () => {
  server = await LocalServer.start(join(folder, "server"));
});
afterAll(async () => {
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

const ITEM = "The truck is clean and cold";

test("a damaged database comes anew from the server, and what was not sent yet arrives there", async () => {
  let tablet = await Tablet.open({ profile, address: server.address });
  await tablet.connect("HARBOR");
  const begin = Math.floor(Date.now() / 1000);
  await tablet.signIn("Daniel Okafor", "2222");
  await tablet.openList("Receiving a delivery");
  await server.stop();
  const answer = () => tablet.page.getByRole("checkbox", { name: ITEM });
  await answer().click();
  await tablet.untilSaved(answer());
  await tablet.close();

  damageLocationDatabase(profile, "ListTemplate");
  await server.start();
  await server.addFault({ kind: "slow", milliseconds: 10_000, path: "/api/syncDownInitial" });
  tablet = await Tablet.open({ profile, address: server.address });
  await tablet.page.getByText("Some of the data on this device can't be read any more.").waitFor();
  await tablet.openList("Receiving a delivery");
  await expect.poll(() => answer().getAttribute("aria-checked")).toBe("true");
  const sent = async () =>
    (await server.rows("ItemResult")).filter(({ completionTime }) => Number(completionTime) >= begin).length;
  await expect.poll(sent).toBe(1);
  await tablet.close();
});
