import { removePhotos } from "../../components/photo/removePhotos";
import { getResizedImage } from "../../components/photo/resize";
import { type FormMediaControls, useMediaOf } from "../../components/photo/useFormMedia";
import { logGeneral } from "../../core/logging";
import { files } from "../../platform/files";
import { videoStills } from "../../platform/video";
import { changeDraft, getDraft, getMediaPaths, type NoteMedia, useDraft } from "./drafts";

/** A picture of a film, or null when this device can't read the film. */
const getStill = async (path: string): Promise<string | null> => {
  const address = await files.address(path);
  try {
    return (await videoStills.get(address)).path;
  } catch (error) {
    logGeneral.error("FILM_WITHOUT_PICTURE", error);
    return null;
  } finally {
    files.releaseAddress(address);
  }
};

const prepare = async (path: string): Promise<NoteMedia> => {
  const [, film] = /\.(mp4|mov)$/i.exec(path) ?? [];
  if (film)
    return { attachmentPath: path, thumbnailPath: await getStill(path), fileExtension: film.toLowerCase() };
  try {
    const { full, thumbnail } = await getResizedImage(path);
    await removePhotos([path]);
    return { attachmentPath: full.path, thumbnailPath: thumbnail.path, fileExtension: "jpg" };
  } catch (error) {
    // A photo from the camera exists nowhere else, so it is used in its full size, for example when the device has no
    // room for a smaller one.
    if (!path.endsWith(".jpg")) throw error;
    logGeneral.error("NOTE_PHOTO_NOT_SHRUNK", error);
    return { attachmentPath: path, thumbnailPath: null, fileExtension: "jpg" };
  }
};

export type NoteMediaControls = FormMediaControls<NoteMedia>;

/** Adds a photo or film to a draft, which has at most one. */
export const useNoteMedia = (draftKey: string): NoteMediaControls => {
  const { media } = useDraft(draftKey);
  const state = {
    get: () => getDraft(draftKey).media,
    set: (next: typeof media) => changeDraft(draftKey, { media: next }),
  };
  return { media, ...useMediaOf(state, { prepare, getPaths: getMediaPaths }) };
};
