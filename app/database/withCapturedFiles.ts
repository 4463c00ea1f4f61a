import { getContextInfo } from "../core/context";
import { logGeneral } from "../core/logging";
import { getFileExtension } from "../core/text/text";
import { files } from "../platform/files";
import type { Connection } from "./Connection";
import type { File, RowOf } from "./entities";
import { getFullPath } from "./paths";
import type { RepositoryOf } from "./repositories";
import { saveTogether } from "./repositories/BaseRepository";

/** Whom the files belong to, with database ids. */
interface CapturedBy {
  readonly personId: string | null;
  readonly companyId?: string | null;
  readonly deviceId?: string | null;
  readonly locationId?: string | null;
}

/** A photo, video or document that somebody has taken or chosen, with its thumbnail. */
interface CapturedMedia {
  readonly path: string;
  readonly thumbnailPath?: string | null;
  /** The ending of the path by default. */
  readonly fileExtension?: string | null;
  /** Keeps the ending "jpeg", and gives the thumbnail the ending of its picture. Otherwise both become "jpg". */
  readonly keepsEnding?: boolean;
  /** One of FILE_TYPES. */
  readonly type: number;
  /** Whether the device deletes the file once the server has it. */
  readonly deleteAfterUpload?: boolean;
  /** The person whom the files belong to, by default the one in the context. */
  readonly personId?: string | null;
  /** Further columns for the file's row, but not for its thumbnail's. */
  readonly values?: Partial<RowOf<typeof File>>;
}

type FileRow = RowOf<typeof File>;
export type StoredMedia = FileRow & { readonly thumbnail: FileRow | null };
export type Keep = (media: CapturedMedia) => Promise<StoredMedia>;

const endingOf = ({ path, fileExtension, keepsEnding }: CapturedMedia): string => {
  const ending = fileExtension?.toLowerCase() || getFileExtension(path);
  return ending === "jpeg" && !keepsEnding ? "jpg" : ending;
};

async function giveBack(moved: readonly (readonly [from: string, name: string])[]): Promise<void> {
  const { locationId } = getContextInfo();
  for (const [from, name] of moved)
    try {
      await files.move(getFullPath(name, locationId ?? ""), from.replace("file://", ""));
    } catch (error) {
      logGeneral.error("ERROR MOVING FILE: ", error);
    }
}

/**
 * Runs a change that stores captured files. `keep` moves a file into the location's media folder and adds its row to
 * `rows`, which the change saves in its last step, with its own rows. If it fails, the files are moved back, so that
 * the person can try again.
 */
export async function withCapturedFiles<T>(
  connection: Connection,
  context: CapturedBy,
  write: (keep: Keep, rows: RepositoryOf<"File">) => Promise<T>,
): Promise<T> {
  const rows = connection.getRepository("File");
  const moved: (readonly [from: string, name: string])[] = [];

  async function save(path: string, fileExtension: string, values: Partial<FileRow>): Promise<FileRow> {
    const { companyId, deviceId, locationId } = context;
    const row = await rows.saveFile({
      companyId,
      deviceId,
      locationId,
      ...values,
      local: path,
      fileExtension,
    });
    moved.push([path, row.local ?? ""]);
    return row;
  }

  async function keep(media: CapturedMedia): Promise<StoredMedia> {
    const { type, personId = context.personId } = media;
    const common = { type, personId, isPrivate: 0, deleteAfterUpload: media.deleteAfterUpload ? 1 : 0 };
    const thumbnail = media.thumbnailPath
      ? await save(media.thumbnailPath, media.keepsEnding ? endingOf(media) : "jpg", {
          ...common,
          isThumb: 1,
        })
      : null;
    const file = await save(media.path, endingOf(media), {
      ...common,
      isThumb: 0,
      thumbId: thumbnail?.id,
      ...media.values,
    });
    return { ...file, thumbnail };
  }

  try {
    return await write(keep, rows);
  } catch (error) {
    await giveBack(moved);
    throw error;
  }
}

/** Runs `stage` with captured files, and then saves their rows and those of `repositories` in one transaction. */
export const saveWithFiles = <T>(
  connection: Connection,
  context: CapturedBy,
  repositories: Parameters<typeof saveTogether>[0],
  stage: (keep: Keep) => Promise<T>,
): Promise<T> =>
  withCapturedFiles(connection, context, async (keep, rows) => {
    const result = await stage(keep);
    await saveTogether([...repositories, rows]);
    return result;
  });
