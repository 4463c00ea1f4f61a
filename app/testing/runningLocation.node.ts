import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { startServer } from "../../server";
import { localAuthPort } from "../core/constants";
import { clock } from "../platform/clock";
import { connectDevice } from "./connectDevice.node";
import { openDevice } from "./device.node";

interface SentRequest {
  readonly path: string;
  readonly body: Readonly<Record<string, unknown>>;
}

/** Notes what the device sends, and lets a test act while an answer is on its way. */
const watchRequests = (server: string) => {
  const { fetch } = globalThis;
  const sent: SentRequest[] = [];
  const waiting: { readonly path: string; readonly act: (body: SentRequest["body"]) => unknown }[] = [];
  globalThis.fetch = async (input, init) => {
    const url = new URL(new Request(input).url);
    const path = url.pathname;
    const body = JSON.parse(typeof init?.body === "string" ? init.body : "{}") as SentRequest["body"];
    sent.push({ path, body });
    // Of a typed address the application takes other services to be at ports of their own.
    const answer = await fetch(url.port === String(localAuthPort) ? server + path : input, init);
    const at = waiting.findIndex((entry) => entry.path === path);
    if (at >= 0) await waiting.splice(at, 1)[0]?.act(body);
    return answer;
  };
  return {
    sent,
    /** Once, after the server has done its part and before the device hears of it. */
    beforeAnswer: (path: string, act: (body: SentRequest["body"]) => unknown) =>
      void waiting.push({ path, act }),
    release: () => void (globalThis.fetch = fetch),
  };
};

export type RunningLocation = Awaited<ReturnType<typeof startLocation>>;

/** The local server with one device. */
export const startLocation = async () => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-sync-"));
  /** The device's, unless a test sets one of them wrong. */
  const serverClock = { ahead: 0, now: () => clock.now() + serverClock.ahead };
  const server = await startServer({ dataDir: join(folder, "server"), clock: serverClock });
  const connection = await connectDevice(server.address);
  const requests = watchRequests(server.address);
  const device = await openDevice({ server, folder: join(folder, "device"), connection });
  const { close } = device;
  return Object.assign(device, {
    connection,
    server,
    serverClock,
    requests,
    /** Ids of items that wait for an answer, in lists that take one. */
    openItems: async (): Promise<readonly string[]> => {
      const items = await device.write.runQuery(
        `SELECT item.id FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
          WHERE item.completionTime IS NULL AND list.completionTime IS NULL`,
      );
      return items.map(({ id }) => String(id));
    },
    /** Where the file store keeps what a row names as its `s3File`. */
    storedFile: (s3File: unknown) => join(folder, "server", "files", String(s3File)),
    async stop() {
      requests.release();
      await close();
      await server.close();
      rmSync(folder, { recursive: true, force: true });
    },
  });
};
