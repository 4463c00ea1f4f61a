import { FILE_TYPES } from "../core/constants";
import { getContextInfo } from "../core/context";
import { logGeneral } from "../core/logging";
import { clock } from "../platform/clock";
import { files } from "../platform/files";
import type { SqlStatement } from "../platform/sqlite";
import type { RowOf } from "./entities/declare";
import { File } from "./entities/files";
import { getFullPath } from "./paths";
import { insertSql } from "./sql";

/** Takes a file that the device captured into the current location's media folder and gives its name there. */
export async function moveFile(sourcePath: string, id: string, extension: string): Promise<string> {
  const name = `${id}.${extension}`;
  try {
    const { locationId } = getContextInfo();
    if (!locationId) throw new Error("No location is open");
    await files.move(sourcePath.replace("file://", ""), getFullPath(name, locationId));
  } catch (error) {
    logGeneral.error("ERROR MOVING FILE: ", error);
    throw error;
  }
  return name;
}

type FileRow = RowOf<typeof File>;

/** The file lies on the device since now and is still to be uploaded. */
export const newOnDevice = () => ({ uploaded: 0, downloaded: clock.now() });

/** The row of a captured file; a time-clock photo if nothing else is said. Its mark is the caller's to add. */
export const getInsertFileQuery = (
  file: Partial<FileRow> & Pick<FileRow, "id" | "local" | "fileExtension">,
): SqlStatement =>
  insertSql(
    File.tableName,
    File.create({
      type: FILE_TYPES.CLOCK_PUNCH_PHOTO,
      isThumb: 0,
      deleteAfterUpload: 1,
      isPrivate: 0,
      ...newOnDevice(),
      ...file,
    }),
  );
