import { AddMediaSheet } from "../../components/photo";
import { toJpeg } from "../../components/photo/toJpeg";
import type { ShowPortalAsync } from "../../components/portal/host";
import { t } from "../../core/translator";
import { LocationSelector } from "./LocationSelector";

/** Pixels. Enough to read a photographed sheet of paper on a tablet. */
const SIZE = 2400;
const QUALITY = 0.88;

/** Lets people take or choose a picture or video, then choose its folder and name in the library. */
export const openAddMediaSheet = async (showPortalAsync: ShowPortalAsync): Promise<void> => {
  const { data } = await showPortalAsync(AddMediaSheet, {
    header: t("Add Media"),
    options: ["camera", "video", "library"],
  });
  const [medium] = data ? [data].flat() : [];
  if (!medium) return;
  const isReady = /\.\w+$/.test(medium.path);
  const path = isReady ? medium.path : await toJpeg(medium.path, SIZE, QUALITY);
  if (path !== null) await showPortalAsync(LocationSelector, { path });
};
