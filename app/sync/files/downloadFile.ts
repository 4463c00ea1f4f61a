/*
 * Fetches company files and fonts into local folders and treats a status outside 200 to 299 as a
 * failure. For a company file the order counts: check the name, get an address, download, make
 * sure that the device still has its key, and only then record the file in the database.
 */
import { getState } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { getFontPath, getFullPath, isPlainFileName } from "../../database/paths";
import { clock } from "../../platform/clock";
import { files } from "../../platform/files";
import { selectDeviceAuthState, selectLocationId } from "../../state/auth/deviceAuth";
import type { CompanyFileDownload, FontDownload } from "../state/fileDownload";
import { getAwsUrl } from "./presignedAddress";

const fetchInto = async (path: string, url: string): Promise<void> => {
  const status = await files.download(url, path);
  if (status < 200 || status > 299) throw new Error(`The file store answered with status ${status}`);
};

/** Downloads a company file into the location's media folder. */
export const downloadFile = async ({ id, fileExtension, s3File }: CompanyFileDownload): Promise<void> => {
  const name = `${id}.${fileExtension}`;
  if (!isPlainFileName(name)) throw new Error("The file's name would lead to another folder");
  const locationId = await getState(selectLocationId);
  const url = await getAwsUrl(id);
  if (!url) throw new Error("downloadFile getAwsUrl request timed out");
  const path = getFullPath(name, locationId ?? "");
  await fetchInto(path, url);
  // The device may have left during the download, so the state is read anew; without a key the
  // file must not stay behind.
  if (!(await getState(selectDeviceAuthState)).deviceKey) {
    await files.remove(path);
    throw new Error("The device has left the location meanwhile");
  }
  // `IS` also matches null with null, which `=` would not. If `s3File` has changed during the
  // download, no row matches and the old version isn't recorded as downloaded.
  const [written] = await dbManager.connections.write.executeSql(
    [
      [
        "UPDATE File SET downloaded = ?, local = ? WHERE id = ? AND s3File IS ?",
        [clock.now(), name, id, s3File ?? null],
      ],
    ],
    { verbose: true, durability: "NORMAL" },
  );
  if (written?.rowsAffected === 0) throw new Error("The file has another version by now");
};

/** Fonts are public, so their address needs no permission from the server. */
export const downloadFont = async ({ uri, filename }: FontDownload): Promise<void> => {
  if (!uri) throw new Error("downloadFile file object is missing uri property");
  await fetchInto(getFontPath(filename), uri);
};
