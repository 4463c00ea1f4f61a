import { mkdtempSync, rmSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, test } from "vitest";
import { connectScripts } from "../vite/scripts";
import { Tablet } from "./tablet";

const START = 'script("./start.js",[],(function(require){load=()=>require("./screen.js")}))';
const SCREEN = 'script("./screen.js",[],(function(require,exports){exports.title="Lists"}))';
const PAGE = `<script>let load;(${String(connectScripts)})(()=>{${START}},"./start.js")</script>`;

const profile = mkdtempSync(join(tmpdir(), "kevra-scripts-"));
let isGuest = true;

const server = createServer(({ url }, response) => {
  const isScript = url === "/assets/screen.js" && !isGuest;
  response.setHeader("Content-Type", isScript ? "text/javascript" : "text/html");
  response.end(isScript ? SCREEN : PAGE);
});

beforeAll(() => new Promise<void>((resolve) => void server.listen(0, resolve)));
afterAll(() => {
  server.closeAllConnections();
  server.close();
  rmSync(profile, { recursive: true, force: true });
});

test("a script in whose place a guest network gave its own page comes when it is asked for again", async () => {
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  const tablet = await Tablet.open({ profile, address });
  const load = () => tablet.page.evaluate<unknown>("load()");
  await expect(load()).rejects.toThrow("could not be loaded");
  isGuest = false;
  expect(await load()).toEqual({ title: "Lists" });
  await tablet.close();
});
