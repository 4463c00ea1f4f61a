/*
 * Makes a function that stores a file's content on disk, if there is a folder, and writes the row
 * that describes it.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { File } from "../../app/database/entities";
import { companyId, type Times } from "./location";
import type { Writer } from "./rows";

type FileValues = Parameters<(typeof File)["create"]>[0] & {
  readonly id: string;
  readonly fileExtension: string;
};
export type Upload = (file: FileValues, content: string | Uint8Array) => void;

/** Writes files as if somebody had uploaded them. Without a folder there are only their rows. */
export const createUpload = (
  write: Writer,
  locationId: string,
  filesFolder: string | undefined,
  times: Times,
): Upload => {
  if (filesFolder) mkdirSync(join(filesFolder, locationId), { recursive: true });
  return (file, content) => {
    // The path on disk and the row's s3File are this one string, so they cannot differ; an
    // extension "JPG" ends as ".jpg" in both.
    const s3File = `${locationId}/${file.id}.${file.fileExtension.toLowerCase()}`;
    if (filesFolder) writeFileSync(join(filesFolder, s3File), content);
    // The spread comes first, so the values set here win over the same fields in file.
    write(File, { ...file, bytes: content.length, s3File, uploaded: 1, companyId, locationId, ...times });
  };
};
