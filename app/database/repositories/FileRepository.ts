import { FILE_TYPES } from "../../core/constants";
import { newId } from "../../core/uuid";
import { moveFile, newOnDevice } from "../capturedFiles";
import type { File, RowOf } from "../entities";
import { BaseRepository } from "./BaseRepository";

type FileRow = RowOf<typeof File>;

export class FileRepository extends BaseRepository<typeof File> {
  /** Stores a captured file. `local` is its path, or its name if it is in the media folder already. */
  async saveFile(
    file: Partial<FileRow> & { readonly local: string; readonly fileExtension: string },
    move = true,
  ): Promise<FileRow> {
    const id = file.id ?? newId();
    const local = move ? await moveFile(file.local, id, file.fileExtension) : file.local;
    return this.create({ ...file, ...newOnDevice(), id, local });
  }

  /** Files to upload, without the copies of databases for support, which are sent by themselves. */
  getUploadsPending(): Promise<FileRow[]> {
    return this.read("SELECT * FROM File WHERE uploaded = 0 AND local IS NOT NULL AND type != ?", [
      FILE_TYPES.SUPPORT_INFORMATION,
    ]);
  }

  /** Finds a file by its name in the media folder. */
  async findByFileName(fileName: string | null): Promise<FileRow | null> {
    return fileName ? this.findOne({ where: { active: 1, local: fileName } }) : null;
  }
}
