import { usePromisePortal } from "../../components";
import { AddMediaSheet } from "../../components/photo";
import { removePhotos } from "../../components/photo/removePhotos";
import { getResizedImage } from "../../components/photo/resize";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { getFullDeviceText } from "../../core/fullDevice";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { files } from "../../platform/files";
import { videoStills } from "../../platform/video";
import { addMedia, changeDraft, type Draft, type NoteMedia, removeMedia, useDraft } from "./drafts";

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

export interface NoteMediaControls extends Pick<Draft, "isAdding" | "media"> {
  readonly addPhoto: () => Promise<void>;
  readonly addFilm: () => Promise<void>;
  readonly remove: () => void;
}

/** Adds a photo or film to a draft, which has at most one. */
export const useNoteMedia = (draftKey: string): NoteMediaControls => {
  const { showPortalAsync } = usePromisePortal();
  const { media, isAdding } = useDraft(draftKey);

  const add = async (source: "camera" | "video", header: string) => {
    const { data } = await showPortalAsync(AddMediaSheet, { header, options: [source, "library"] });
    const [chosen] = data ? [data].flat() : [];
    if (!chosen) return;
    changeDraft(draftKey, { isAdding: true });
    try {
      addMedia(draftKey, await prepare(chosen.path));
    } catch (error) {
      changeDraft(draftKey, { isAdding: false });
      logGeneral.error("NOTE_MEDIA_NOT_READ", error);
      await removePhotos([chosen.path]);
      SnackbarManager.show(getFullDeviceText(error) ?? t("This device cannot read that picture."));
    }
  };
  return {
    media,
    isAdding,
    addPhoto: () => add("camera", t("Add a picture")),
    addFilm: () => add("video", t("Add a video")),
    remove: () => {
      if (media) void removeMedia(media);
      changeDraft(draftKey, { media: null });
    },
  };
};
