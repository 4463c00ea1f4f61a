import { SUPPORTED_IMAGE_EXTENSIONS, SUPPORTED_VIDEO_EXTENSIONS } from "../core/constants";
import { t } from "../core/translator";

/** A company file, as screens query it. */
export interface FileInfo {
  readonly id?: string;
  readonly name?: string | null;
  /** Without a dot. It isn't changed to lower case, so "PDF" is another one than "pdf". */
  readonly fileExtension?: string | null;
  /** Path of the copy on the device. */
  readonly fileURI?: string | null;
  /** Tells one version of the copy from the next, which lies at the same path. */
  readonly downloadTimestamp?: number | null;
  /** Content of a page that the company has written. */
  readonly html?: string | null;
  /** Size of a picture or film, if it was measured. */
  readonly width?: number | null;
  readonly height?: number | null;
}

type FileKind = "image" | "video" | "office" | "pdf" | "txt" | "html" | "unknown";

const KINDS: readonly (readonly [FileKind, readonly string[]])[] = [
  ["image", SUPPORTED_IMAGE_EXTENSIONS],
  ["video", SUPPORTED_VIDEO_EXTENSIONS],
  ["office", ["doc", "docx", "xls", "xlsx", "ppt", "pptx"]],
  ["pdf", ["pdf"]],
  ["txt", ["txt"]],
  ["html", ["html"]],
];

export const getFileKind = ({ fileExtension }: Pick<FileInfo, "fileExtension">): FileKind =>
  KINDS.find(([, extensions]) => extensions.includes(fileExtension ?? ""))?.[0] ?? "unknown";

/** The file's name with its extension. */
export const getFileName = ({ name, fileExtension }: Pick<FileInfo, "name" | "fileExtension">): string =>
  [name || t("File"), fileExtension].filter(Boolean).join(".");
