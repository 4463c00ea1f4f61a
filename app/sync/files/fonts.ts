import { dispatchAction } from "../../core/store/bridge";
import { getFontPath, isPlainFileName } from "../../database/paths";
import { files } from "../../platform/files";
import { addFilesToQueue, DownloadQueueFileType, type FontDownload } from "../state/fileDownload";

const getFilenameFromUri = (uri: string): string => uri.slice(uri.lastIndexOf("/") + 1);

const isFontDownloaded = (filename: string): Promise<boolean> => files.exists(getFontPath(filename));

/** Each member of the constant is a font's address, or an object with fonts by family, style and weight. */
const findAddresses = (member: unknown): readonly string[] => {
  if (typeof member !== "object" || member === null) return [];
  if ("uri" in member) return typeof member.uri === "string" ? [member.uri] : [];
  return Object.values(member).flatMap(findAddresses);
};

/** Queues the fonts in the shared constant "FONTS" that are not on the device. */
export const addPendingFontsToQueue = async (constant: string | null): Promise<void> => {
  const fonts = new Map<string, FontDownload>();
  for (const uri of findAddresses(JSON.parse(constant ?? "{}"))) {
    const filename = getFilenameFromUri(uri);
    if (isPlainFileName(filename) && !(await isFontDownloaded(filename)))
      fonts.set(filename, { id: filename, uri, filename, type: DownloadQueueFileType.Font });
  }
  if (fonts.size > 0) await dispatchAction(addFilesToQueue([...fonts.values()]));
};
