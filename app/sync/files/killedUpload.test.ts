/*
 * Checks that uploads survive the sudden death of their process. A device folder is filled with
 * photos and closed, then three child processes in turn open it and upload. The first two are
 * killed once enough files lie in the server's store, and the third runs to its end. What the
 * store then holds is compared with what was written.
 */
import { once } from "node:events";
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout } from "node:timers/promises";
import { expect, test } from "vitest";
import { startServer } from "../../../server";
import { FILE_TYPES } from "../../core/constants";
import { getFullPath } from "../../database/paths";
import { files } from "../../platform/files";
import { connectDevice } from "../../testing/connectDevice.node";
import { openDevice } from "../../testing/device.node";
import { forkModule } from "../../testing/forkModule.node";

const PHOTOS = 2000;
/**
 * The number makes each content unique and the factor varies its length: photo 13 repeats its text
 * 1 + 481 = 482 times. A file cut short or mixed up matches none of them.
 */
const contentOf = (at: number) => `photo ${at} `.repeat(1 + ((at * 37) % 500));

test("2,000 photos arrive once each and whole, though the process is killed twice", async () => {
  const folder = mkdtempSync(join(tmpdir(), "kevra-uploads-"));
  const server = await startServer({ dataDir: join(folder, "server") });
  try {
    const { credentials, locationId } = await connectDevice(server.address);
    const options = {
      server: { address: server.address },
      folder: join(folder, "device"),
      connection: { credentials, locationId },
    };
    const device = await openDevice(options);
    const photos = device.write.getRepository("File");
    for (let at = 0; at < PHOTOS; at += 1) {
      const { id } = photos.create({ type: FILE_TYPES.ITEM_RESULT, uploaded: 0, fileExtension: "jpg" });
      photos.update({ id, local: `${id}.jpg` });
      await files.write(getFullPath(`${id}.jpg`, locationId), contentOf(at));
    }
    await photos.save();
    // The child processes open the same folder, so this one must let go of it first.
    await device.close();

    const store = join(folder, "server", "files", locationId);
    const arrived = () =>
      existsSync(store) ? readdirSync(store).filter((name) => name.endsWith(".jpg")) : [];
    // Kills come after more than 600 and more than 1,200 arrivals. The last round waits for a
    // normal end.
    for (const enough of [PHOTOS * 0.3, PHOTOS * 0.6, PHOTOS]) {
      const uploader = forkModule(
        new URL("../../testing/uploader.node.ts", import.meta.url),
        JSON.stringify(options),
      );
      // Listens before the kill, since an exit that came earlier would be missed and the wait
      // would not end.
      const ended = once(uploader, "exit");
      if (enough < PHOTOS) {
        while (arrived().length <= enough && uploader.exitCode === null) await setTimeout(50);
        uploader.kill("SIGKILL");
      }
      // A process ended by a signal has the exit code null. This also shows that the uploader was
      // still at work when it was killed.
      expect((await ended)[0]).toBe(enough < PHOTOS ? null : 0);
    }

    const contents = arrived().map((name) => readFileSync(join(store, name), "utf8"));
    // The count rules out photos stored twice, and the sets below rule out missing or damaged
    // ones.
    expect(contents.length).toBe(PHOTOS);
    expect(new Set(contents)).toEqual(new Set(Array.from({ length: PHOTOS }, (_, at) => contentOf(at))));
  } finally {
    await server.close();
    rmSync(folder, { recursive: true, force: true });
  }
});
