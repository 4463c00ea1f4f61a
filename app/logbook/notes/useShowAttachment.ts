/*
 * Opens a file over the whole screen, in one of two popups: films go to `AttachmentModal`,
 * everything else to the image viewer.
 */
import { usePromisePortal } from "../../components";
import { t } from "../../core/translator";
import { type FileInfo, getFileKind } from "../../files/fileInfo";
import { SmartImageModal } from "../../files/SmartImageModal";
import { AttachmentModal } from "./AttachmentModal";

/**
 * The extension is compared in small letters, so "MP4" counts like "mp4".
 */
export const isFilm = ({ fileExtension }: Pick<FileInfo, "fileExtension">): boolean =>
  getFileKind({ fileExtension: fileExtension?.toLowerCase() }) === "video";

/** Gives the function that shows a photo or film over the whole screen. */
export const useShowAttachment = (): ((file: FileInfo) => void) => {
  const { showPortal } = usePromisePortal();
  return (file) => {
    const { id: fileId, fileURI: path, fileExtension } = file;
    // Both popups get the same path, under different names: `path` here and `uri` for the image.
    if (isFilm(file)) showPortal(AttachmentModal, { fileId, fileExtension, path });
    else showPortal(SmartImageModal, { fileId, uri: path, title: t("Photo") });
  };
};
