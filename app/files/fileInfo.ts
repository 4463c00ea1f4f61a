import { SUPPORTED_IMAGE_EXTENSIONS, SUPPORTED_VIDEO_EXTENSIONS } from "../core/constants";
import { t } from "../core/translator";

/** A company file, as screens query it. */
export interface FileInfo {
  readonly id?: string;
  readonly name?: string | null;
  /** Without a dot. Capitals are another extension. */
  readonly fileExtension?: string | null;
  /** The copy on the device. */
  readonly fileURI?: string | null;
  /** The content of a page. */
  readonly html?: string | null;
  /** Of a picture or film, where somebody has measured it. */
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

/** As people know it from other programs. */
export const getFileName = ({ name, fileExtension }: Pick<FileInfo, "name" | "fileExtension">): string =>
  [name || t("File"), fileExtension].filter(Boolean).join(".");
