import { getContextInfo } from "../core/context";
import { logGeneral } from "../core/logging";
import { getFileExtension } from "../core/text/text";
import { files } from "../platform/files";
import type { Connection } from "./Connection";
import type { File, RowOf } from "./entities";
import { getFullPath } from "./paths";
import type { RepositoryOf } from "./repositories";
import { saveTogether } from "./repositories/BaseRepository";

/** Whose the files are, with database ids. */
interface CapturedBy {
  readonly personId: string | null;
  readonly companyId?: string | null;
  readonly deviceId?: string | null;
  readonly locationId?: string | null;
}

/** A photo, video or document, and its picture in small, as the person chose or took them. */
interface CapturedMedia {
  readonly path: string;
  readonly thumbnailPath?: string | null;
  /** The path's own ending if not given. */
  readonly fileExtension?: string | null;
  /** "jpeg" stays "jpeg", and the thumbnail ends as its picture does. Otherwise both are "jpg". */
  readonly keepsEnding?: boolean;
  /** One of FILE_TYPES. */
  readonly type: number;
  /** Whether the device lets go of it once the server has it. */
  readonly deleteAfterUpload?: boolean;
  /** Whose they are, if not the person's who is signed in. */
  readonly personId?: string | null;
  /** Further columns of the file's own row. */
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
 * Lets a change take captured files into the location's media folder: `keep` moves them and stages their rows in
 * `rows`, which the change saves with its own as the last thing that it does here. When that fails, the files go back to
 * where they lay, so that the person can try again.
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

/** The same for what `stage` leaves pending in these repositories: with the files' rows it is one transaction. */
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
