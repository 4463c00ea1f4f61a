/*
 * Decides whether a file can be printed on the current platform, and hands it to the system's
 * printing. Both steps go by the extension in lower case.
 */
import type { FileInfo } from "../files/fileInfo";
import { device } from "../platform/device";
import { documentPrinting } from "../platform/documentPrinting";

const OFFICE = ["doc", "docx", "xls", "xlsx", "ppt", "pptx"];
const PRINTABLE = ["png", "jpg", "jpeg", "gif", "bmp", "txt", "pdf", "html", ...OFFICE];

const getExtension = ({ fileExtension }: FileInfo): string => fileExtension?.toLowerCase() ?? "";

/** Only iOS can render office documents by itself. */
export const isPrintAvailable = (file: FileInfo): boolean => {
  const extension = getExtension(file);
  // Either a path or HTML text counts as content. A file without an extension gets an empty one,
  // which is not in the list.
  if (!(file.fileURI || file.html) || !PRINTABLE.includes(extension)) return false;
  return device.info.platform === "ios" || !OFFICE.includes(extension);
};

/** Resolves when the operating system has taken over the document. */
export const printDocument = (file: FileInfo): Promise<void> => {
  // Availability is not checked again here, so callers ask `isPrintAvailable` first.
  const name = file.name ?? "";
  return getExtension(file) === "html"
    ? documentPrinting.printHtml({ name, html: file.html ?? "" })
    : documentPrinting.print({ name, filePath: file.fileURI ?? "" });
};
