import { AddMediaSheet } from "../../components/photo";
import { removePhotos } from "../../components/photo/removePhotos";
import type { ShowPortalAsync } from "../../components/portal/host";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";
import { LocationSelector } from "./LocationSelector";

/** Large enough to read a sheet of paper on a tablet. */
const SIZE = 2400;
const QUALITY = 0.88;

/** Pictures come in many kinds, of which every device shows this one. */
const toJpeg = async (path: string): Promise<string> => {
  const [picture = path] = await pictures.fit(
    path,
    [{ width: SIZE, height: SIZE, filename: newId() }],
    QUALITY,
  );
  if (picture !== path) await removePhotos([path]);
  return picture;
};

/** Adds a picture or a film to the library: where it comes from, where it goes, what it is called. */
export const openAddMediaSheet = async (showPortalAsync: ShowPortalAsync): Promise<void> => {
  const { data } = await showPortalAsync(AddMediaSheet, {
    header: t("Add Media"),
    options: ["camera", "video", "library"],
  });
  const [medium] = data ? [data].flat() : [];
  if (!medium) return;
  const isReady = /\.\w+$/.test(medium.path);
  const path = isReady ? medium.path : await toJpeg(medium.path);
  await showPortalAsync(LocationSelector, { path });
};
