import { getContextInfo } from "../core/context";
import { logGeneral } from "../core/logging";
import { fromSeconds } from "../core/time";
import { clock } from "../platform/clock";
import { sqlite } from "../platform/sqlite";
import { copyDatabase } from "./openFiles";

/** A location's database or one of the files that the engine keeps beside it. Backups are neither. */
export const checkIsDbFilename = (name: string): boolean =>
  /^[a-f0-9]{32}\.db(-journal|-shm|-wal)?$/.test(name);

/** The location whose database this is, or a backup of it. Null for any other file. */
export const getLocationIdFromDBName = (name: string): string | null =>
  /^(?:backup_\d+_)*([a-f0-9]{32})\.db$/.exec(name)?.[1] ?? null;

export function getDBNameFromAuthInfo(
  authInfo: { readonly locationId?: string | null } | null | undefined,
): string {
  if (!authInfo?.locationId) throw new Error("Location ID Not Found in Auth Info");
  return `${authInfo.locationId}.db`;
}

/** Copies or moves a database to a backup beside it, and gives the backup's name. Only a closed file can be moved. */
export async function backupDB(fileName: string, move: boolean): Promise<string> {
  const backup = `backup_${clock.now()}_${fileName}`;
  try {
    if (!(await sqlite.exists(fileName))) throw new Error(`db file does not exist, ${fileName}`);
    await (move ? sqlite.move(fileName, backup) : copyDatabase(fileName, backup));
  } catch (error) {
    logGeneral.error("ErrorMovingDBToBackup", error);
    throw error;
  }
  logGeneral("DBbackup", { fromPath: fileName, toPath: backup });
  return backup;
}

interface DatabaseFile {
  readonly filename: string;
  /** The name that people see. */
  readonly name: string;
}

function displayName(filename: string): string {
  const parts = filename.split("_");
  if (parts.length === 3)
    return `Backup made ${fromSeconds(Number(parts[1]) / 1000).format("MMM DD, YYYY h:mm A")}`;
  if (filename === `${getContextInfo().locationId}.db`) return "Current";
  return `Location ${parts.at(-1)?.split(".")[0]}`;
}

export async function findExistingDatabases(): Promise<readonly DatabaseFile[]> {
  const names = (await sqlite.list()).filter((name) => name.endsWith(".db")).sort();
  return names.map((filename) => ({ filename, name: displayName(filename) }));
}
