import { newId } from "../../core/uuid";
import { pictures } from "../../platform/pictures";

const FULL_SIZE = 1000;
const THUMBNAIL_SIZE = 150;

interface Picture {
  readonly path: string;
}

interface ResizedImage {
  readonly full: Picture;
  readonly thumbnail: Picture;
}

const fit = (path: string, sizes: readonly number[]): Promise<readonly string[]> => {
  const outputs = sizes.map((size) => ({ width: size, height: size, filename: newId() }));
  return pictures.fit(path, outputs, 1);
};

/** The two files that are kept of a picture, which itself stays as it is. */
export const getResizedImage = async (path: string): Promise<ResizedImage> => {
  const [full = path, thumbnail = full] = await fit(path, [FULL_SIZE, THUMBNAIL_SIZE]);
  return { full: { path: full }, thumbnail: { path: thumbnail } };
};

export const getResizedThumbnail = async (path: string, size = THUMBNAIL_SIZE): Promise<Picture> => {
  const [thumbnail = path] = await fit(path, [size]);
  return { path: thumbnail };
};
