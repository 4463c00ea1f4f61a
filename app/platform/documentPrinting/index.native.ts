import { printAsync } from "expo-print";
import { base64 } from "../base64";
import { escapeHtml } from "../escapeHtml";
import { files } from "../files";
import { getMediaType } from "./documents";
import type { DocumentPrinting } from "./types";

export type * from "./types";

const PDF = "application/pdf";

const open = async (document: Parameters<typeof printAsync>[0]): Promise<void> => {
  try {
    await printAsync(document);
  } catch (error) {
    // Somebody closed the dialog of iOS without printing.
    if ((error as { readonly code?: unknown }).code !== "ERR_PRINT_INCOMPLETE") throw error;
  }
};

export const documentPrinting: DocumentPrinting = {
  async print({ filePath }) {
    const type = getMediaType(filePath);
    if (type.startsWith("text/"))
      return open({
        html: `<pre style="white-space: pre-wrap">${escapeHtml(await files.readText(filePath))}</pre>`,
      });
    const address = `data:${type};base64,${base64.encode(await files.read(filePath))}`;
    return open(type === PDF ? { uri: address } : { html: `<img src="${address}" style="max-width: 100%">` });
  },
  printHtml: ({ html }) => open({ html }),
};
