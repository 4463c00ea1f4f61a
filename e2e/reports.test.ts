/*
 * Opens a report inside the application and reads what its frame shows. Server and browser keep
 * their files in one temporary folder, which is removed after both have stopped.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, test } from "vitest";
import { LocalServer } from "./localServer";
import { Tablet } from "./tablet";

const folder = mkdtempSync(join(tmpdir(), "kevra-reports-"));
const server = await LocalServer.start(join(folder, "server"));
const tablet = await Tablet.open({ profile: join(folder, "tablet"), address: server.address });
afterAll(async () => {
  await tablet.close();
  await server.stop();
  rmSync(folder, { recursive: true, force: true });
});

test("a page of the web application, on an origin of its own, learns which location it is for", async () => {
  const { page } = tablet;
  await tablet.connect("MILL");
  await page.getByRole("link", { name: "Reports" }).click();
  await tablet.press("Daily Sanitization Report");
  const dashboard = page.frameLocator('iframe[title="Daily Sanitization Report"]');
  // The name of the kitchen shows that the frame knows the location connected with "MILL". The
  // counts may be any single digits.
  await dashboard.getByText(/^Old Mill Kitchen: \d of \d cleaning lists are done today/).waitFor();
});
