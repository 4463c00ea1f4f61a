/**
 * The files that can be printed, by their endings. Office documents are missing, since only other programs can draw
 * them.
 */
const MEDIA_TYPES: Readonly<Record<string, string>> = {
  bmp: "image/bmp",
  gif: "image/gif",
  jpeg: "image/jpeg",
  jpg: "image/jpeg",
  pdf: "application/pdf",
  png: "image/png",
  txt: "text/plain;charset=utf-8",
};

/** Fails for a file that cannot be printed here. */
export const getMediaType = (path: string): string => {
  const extension = path.slice(path.lastIndexOf(".") + 1).toLowerCase();
  const type = MEDIA_TYPES[extension];
  if (!type) throw new Error(`Files with the ending "${extension}" cannot be printed here`);
  return type;
};
