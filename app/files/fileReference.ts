import { getContextInfo } from "../core/context";
import { getId } from "../core/globalId";
import { dbManager, type RowOf } from "../database";
import type { File } from "../database/entities/files";
import { getFullPath, isPlainFileName } from "../database/paths";
import { clock } from "../platform/clock";
import { files } from "../platform/files";
import { fetchFileAddress } from "./fetchFileAddress";

// Screens name a file by its path on the device, its address on the server, or its id. Showing it needs an address that
// begins with "file://" or "http".

type Reference = string | null | undefined;

const FILE_DATA_COLUMNS = ["id", "downloaded", "local", "fileExtension", "locationId", "thumbId"] as const;
type FileData = Pick<RowOf<typeof File>, (typeof FILE_DATA_COLUMNS)[number]>;

export interface ResolvedURIs {
  readonly localURI: string | null;
  readonly remoteURI: string | null;
}

export const checkIsRemoteURI = (reference: Reference): boolean => reference?.startsWith("http") ?? false;

const extractFilename = (reference: string): string => reference.slice(reference.lastIndexOf("/") + 1);

const findFile = async (condition: string, value: string): Promise<FileData | undefined> => {
  const sql = `SELECT ${FILE_DATA_COLUMNS.join(", ")} FROM File WHERE ${condition} LIMIT 1`;
  const [row] = await dbManager.runReadQuery(sql, [value]);
  // Files for all locations have no location in their row. They are in the open one's folder.
  return (
    row && { ...(row as FileData), locationId: (row as FileData).locationId ?? getContextInfo().locationId }
  );
};

const isRowId = (id: string): boolean => /^[\da-f]{32}$/.test(id);

/** Takes a database id or a global id. */
export const getFileDataByFileId = (fileId: string): Promise<FileData | undefined> =>
  findFile("id = ?", isRowId(fileId) ? fileId : (getId(fileId) ?? ""));

export const getFileDataByURI = async (reference: string): Promise<FileData | undefined> => {
  const name = extractFilename(reference);
  return name === "" ? undefined : findFile("local = ? AND active = 1", name);
};

const resolveLocalURI = (reference: Reference, file: FileData | undefined): string | null => {
  if (!file) return checkIsRemoteURI(reference) ? null : (reference ?? null);
  return file.local ? `file://${getFullPath(file.local, file.locationId ?? "")}` : null;
};

const resolveRemoteURI = async (reference: Reference, file: FileData | undefined): Promise<string | null> => {
  if (!file || checkIsRemoteURI(reference)) return reference ?? null;
  return fetchFileAddress(file.id);
};

/** Finds the file's address. The server is only asked when there is no copy here, or it was deleted. */
export const smartResolveURIs = async (
  reference: Reference,
  file: FileData | undefined,
): Promise<ResolvedURIs> => {
  const localURI = resolveLocalURI(reference, file);
  const isThere = localURI !== null && (!file || (await files.exists(localURI.replace("file://", ""))));
  if (isThere) return { localURI, remoteURI: null };
  return { localURI: null, remoteURI: await resolveRemoteURI(reference, file) };
};

const fetchCopy = async (remoteURI: string, id: string, name: string, path: string): Promise<void> => {
  const known = await getFileDataByFileId(id);
  if (known?.local === name && (await files.exists(path))) return;
  const status = await files.download(remoteURI, path);
  if (status < 200 || status > 299) throw new Error(`The file store answered with status ${status}`);
  await dbManager.runWriteQuery("UPDATE File SET downloaded = ?, local = ? WHERE id = ?", [
    clock.now(),
    name,
    id,
  ]);
};

/**
 * Running downloads by path. Screens ask again when rows change, and a second download would replace a file that is
 * being read.
 */
const onTheirWay = new Map<string, Promise<void>>();

/** Downloads a copy into the location's media folder, and gives its address. */
export const cacheFileLocally = async (
  remoteURI: string,
  file: FileData | undefined,
): Promise<string | null> => {
  const name = `${file?.id}.${file?.fileExtension}`;
  if (!file?.locationId || !isPlainFileName(name)) return null;
  const path = getFullPath(name, file.locationId);
  const fetchNew = () => fetchCopy(remoteURI, file.id, name, path).finally(() => onTheirWay.delete(path));
  const copy = onTheirWay.get(path) ?? fetchNew();
  onTheirWay.set(path, copy);
  await copy;
  return `file://${path}`;
};
