import { dispatchAction } from "../../../core/store/bridge";
import type { Connection, PlainValue } from "../../../database";
import { getFullPath } from "../../../database/paths";
import { files } from "../../../platform/files";
import { addFilesToQueue } from "../../state/fileDownload";
import { readLastSync } from "../lastSync";
import type { SyncHooks } from "./types";

interface KnownFile {
  readonly id: string;
  readonly s3File: string | null;
  readonly local: string | null;
  readonly uploaded: number | null;
}

const readKnownFiles = async (connection: Connection, ids: readonly unknown[]) => {
  const rows = await connection.runQuery<KnownFile>(
    "SELECT id, s3File, local, uploaded FROM File WHERE id IN (SELECT value FROM json_each(?))",
    [JSON.stringify(ids)],
  );
  return new Map<PlainValue, KnownFile>(rows.map((row) => [row.id, row]));
};

const readLocationId = async (connection: Connection) => {
  const [location] = await connection.runQuery("SELECT id FROM Location LIMIT 1");
  return String(location?.id);
};

/** Deletes this device's older version of a file. */
const forgetLocalFile = async (connection: Connection, id: unknown, path: string) => {
  await files.remove(path);
  const repository = connection.getRepository("File");
  repository.update({ id: String(id), downloaded: 0, local: null });
  // Leaves no mark: the server needn't know what is on this device.
  await repository.save({ skipDirtyEvents: true, durability: "NORMAL" });
};

/** Queues new and changed files for download. */
export const fileHooks: SyncHooks = {
  async beforeUpsert(rows, connection) {
    // During the first download nothing is queued here: afterwards, the queue finds all missing files itself.
    if ((await readLastSync(connection)) === 0) return rows;
    const known = await readKnownFiles(
      connection,
      rows.map(({ id }) => id),
    );
    const changed = rows.filter(({ id = null, s3File }) => s3File && known.get(id)?.s3File !== s3File);
    if (changed.length === 0) return rows;
    const locationId = await readLocationId(connection);
    for (const { id = null } of changed) {
      const file = known.get(id);
      // A file that was made here and isn't uploaded exists nowhere else, so it is kept.
      if (file?.local && file.uploaded !== 0)
        await forgetLocalFile(connection, id, getFullPath(file.local, locationId));
    }
    await dispatchAction(addFilesToQueue(changed.map((row) => ({ ...row, id: String(row.id) }))));
    return rows;
  },
};
