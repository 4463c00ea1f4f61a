/*
 * Describes how a form handles the picture of a person: it is cropped to a circle of 400 by 400,
 * and one picked path becomes two, the picture and its thumbnail, both of which `getPaths` lists.
 */
import type { MediaSource } from "../components/photo/pickMedia";
import { getResizedThumbnail } from "../components/photo/resize";
import type { MediaKind } from "../components/photo/useFormMedia";

/** Paths of the files, named like the variables of the mutations. */
export interface ProfilePicture {
  readonly profilePic: string;
  readonly profilePicThumbnail: string;
}

const THUMBNAIL_SIZE = 60;

export const PROFILE_PICTURE: MediaKind<ProfilePicture> = {
  prepare: async (path) => {
    const thumbnail = await getResizedThumbnail(path, THUMBNAIL_SIZE);
    return { profilePic: path, profilePicThumbnail: thumbnail.path };
  },
  getPaths: Object.values,
};

export const PROFILE_PICTURE_SOURCE: MediaSource = { cropType: "circle", width: 400, height: 400 };
