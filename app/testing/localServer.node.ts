import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll } from "vitest";
import { type RunningServer, startServer } from "../../server";

type Options = Omit<Parameters<typeof startServer>[0], "dataDir">;

/** Starts a server with the demo location for the tests of a file. Its data are deleted afterwards. */
export async function startLocalServer(options: Options = {}): Promise<RunningServer> {
  const dataDir = mkdtempSync(join(tmpdir(), "kevra-server-"));
  const server = await startServer({ ...options, dataDir });
  afterAll(async () => {
    await server.close();
    rmSync(dataDir, { recursive: true, force: true });
  });
  return server;
}
