import { files } from "../files";
import { getMediaType } from "./documents";
import type { DocumentPrinting } from "./types";

export type * from "./types";

let frame: HTMLIFrameElement | undefined;

/** Not every browser tells when a document has been printed, so its frame goes with the next one. */
const printFrame = (name: string, fill: (frame: HTMLIFrameElement) => void): Promise<void> =>
  new Promise((resolve, reject) => {
    frame?.remove();
    const next = document.createElement("iframe");
    frame = next;
    next.title = name;
    next.inert = true;
    // A frame that is not displayed prints an empty page.
    next.style.cssText = "position: fixed; width: 0; height: 0; border: 0";
    next.onload = () => {
      try {
        const page = next.contentWindow;
        if (!page) throw new Error("The document could not be shown");
        page.document.title = name;
        page.print();
        resolve();
      } catch (error) {
        reject(error);
      }
    };
    fill(next);
    document.body.append(next);
  });

/** Of the last file. Nothing tells when a tab of its own has loaded it, so it lasts until the next one is printed. */
let address = "";

export const documentPrinting: DocumentPrinting = {
  async print({ name, filePath }) {
    const content = new Blob([(await files.read(filePath)) as Uint8Array<ArrayBuffer>], {
      type: getMediaType(filePath),
    });
    URL.revokeObjectURL(address);
    address = URL.createObjectURL(content);
    try {
      // The browser's own viewer shows these files, and none of them can carry a script.
      await printFrame(name, (next) => (next.src = address));
    } catch (error) {
      // Firefox lets no page print what its viewer of PDFs shows. In a tab of its own, people print it there.
      if (!window.open(address)) throw error;
    }
  },
  printHtml: ({ name, html }) =>
    printFrame(name, (next) => {
      // Without "allow-scripts" the page's own scripts stay off. `print` needs the other two.
      next.setAttribute("sandbox", "allow-same-origin allow-modals");
      next.srcdoc = html;
    }),
};
