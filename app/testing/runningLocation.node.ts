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

/** Keeps the device's requests, and lets a test act before an answer gets back to the device. */
const watchRequests = (server: string) => {
  const { fetch } = globalThis;
  const sent: SentRequest[] = [];
  let open = 0;
  const waiting: { readonly path: string; readonly act: (body: SentRequest["body"]) => unknown }[] = [];
  globalThis.fetch = async (input, init) => {
    const url = new URL(new Request(input).url);
    const path = url.pathname;
    const body = JSON.parse(typeof init?.body === "string" ? init.body : "{}") as SentRequest["body"];
    sent.push({ path, body });
    open += 1;
    try {
      // For a typed server address, the application uses a port of its own for each service. Here one server has them
      // all.
      const answer = await fetch(url.port === String(localAuthPort) ? server + path : input, init);
      const at = waiting.findIndex((entry) => entry.path === path);
      if (at >= 0) await waiting.splice(at, 1)[0]?.act(body);
      return answer;
    } finally {
      open -= 1;
    }
  };
  return {
    sent,
    /** Whether the device waits for an answer. A driven clock that goes on meanwhile would have it give up. */
    isAnyOpen: () => open > 0,
    /** Runs `act` once, when the server has done its work and the device hasn't got the answer. */
    beforeAnswer: (path: string, act: (body: SentRequest["body"]) => unknown) =>
      void waiting.push({ path, act }),
    release: () => void (globalThis.fetch = fetch),
  };
};

export type RunningLocation = Awaited<ReturnType<typeof startLocation>>;

/** Starts the local server with one device. */
export const startLocation = async () => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-sync-"));
  /** The device's clock, plus a difference that a test can set. */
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
    /** Ids of unanswered items in open lists. */
    openItems: async (): Promise<readonly string[]> => {
      const items = await device.write.runQuery(
        `SELECT item.id FROM ItemResult item JOIN ListInstance list ON list.id = item.listInstanceId
          WHERE item.completionTime IS NULL AND list.completionTime IS NULL`,
      );
      return items.map(({ id }) => String(id));
    },
    /** Path of a file in the file store, by the `s3File` in its row. */
    storedFile: (s3File: unknown) => join(folder, "server", "files", String(s3File)),
    async stop() {
      requests.release();
      await close();
      await server.close();
      rmSync(folder, { recursive: true, force: true });
    },
  });
};
