import { FILE_TYPES } from "../../core/constants";
import { newId } from "../../core/uuid";
import { moveFile, newOnDevice } from "../capturedFiles";
import type { File, RowOf } from "../entities";
import { BaseRepository } from "./BaseRepository";

type FileRow = RowOf<typeof File>;

export class FileRepository extends BaseRepository<typeof File> {
  /** Records a captured file. `local` is its path, or, if it is not to be moved, its name in the media folder. */
  async saveFile(
    file: Partial<FileRow> & { readonly local: string; readonly fileExtension: string },
    move = true,
  ): Promise<FileRow> {
    const id = file.id ?? newId();
    const local = move ? await moveFile(file.local, id, file.fileExtension) : file.local;
    return this.create({ ...file, ...newOnDevice(), id, local });
  }

  /** Support copies of databases travel on their own. */
  getUploadsPending(): Promise<FileRow[]> {
    return this.read("SELECT * FROM File WHERE uploaded = 0 AND local IS NOT NULL AND type != ?", [
      FILE_TYPES.SUPPORT_INFORMATION,
    ]);
  }

  /** The row of a file in the media folder. */
  async findByFileName(fileName: string | null): Promise<FileRow | null> {
    return fileName ? this.findOne({ where: { active: 1, local: fileName } }) : null;
  }
}
