import {
  type PDFDocumentProxy,
  type PDFPageProxy,
  GlobalWorkerOptions,
  getDocument,
} from "pdfjs-dist/legacy/build/pdf.mjs";
// oxlint-disable-next-line import/default -- The bundler gives the address.
import worker from "pdfjs-dist/legacy/build/pdf.worker.min.mjs?url";

// Reads PDF documents. This module is loaded with the first document. It uses the library's older build, since the
// newer one only runs in browsers of this year.

GlobalWorkerOptions.workerSrc = worker;

/** Browsers refuse canvases beyond this. */
const MOST_PIXELS = 4096;
/** How many pages keep their pictures for whoever leafs back. A scan takes 15 MB and more for each. */
const PAGES_WITH_PICTURES = 5;

interface PdfLink {
  /** Parts of the page's size. */
  readonly place: Readonly<Record<"left" | "top" | "width" | "height", number>>;
  /** Where it leads: out of the document, or to one of its pages. */
  readonly address?: string;
  readonly page?: number;
}

export interface PdfPage {
  /** Width by height. */
  readonly ratio: number;
  readonly links: readonly PdfLink[];
  /** The page's text, for screen readers. */
  readonly text: string;
  /** Draws the page as sharp as the screen. Gives the function that cancels the drawing and empties the canvas. */
  draw(canvas: HTMLCanvasElement, width: number): () => void;
}

export interface PdfDocument {
  readonly pageCount: number;
  openPage(index: number): Promise<PdfPage>;
}

interface Annotation {
  readonly subtype: string;
  readonly rect: readonly [number, number, number, number];
  readonly url?: string;
  readonly dest?: string | readonly unknown[] | null;
}

const findPage = async (pdf: PDFDocumentProxy, dest: Annotation["dest"]): Promise<number | undefined> => {
  const [target] = (typeof dest === "string" ? await pdf.getDestination(dest) : dest) ?? [];
  if (target == null) return undefined;
  return typeof target === "number"
    ? target
    : pdf.getPageIndex(target as Parameters<typeof pdf.getPageIndex>[0]);
};

const readLinks = async (pdf: PDFDocumentProxy, page: PDFPageProxy): Promise<readonly PdfLink[]> => {
  const viewport = page.getViewport({ scale: 1 });
  const links = ((await page.getAnnotations()) as readonly Annotation[]).filter(
    ({ subtype, url, dest }) => subtype === "Link" && (url ?? dest) != null,
  );
  return Promise.all(
    links.map(async ({ rect: [left, bottom, right, top], url, dest }) => {
      const [x1, y1] = viewport.convertToViewportPoint(left, bottom);
      const [x2, y2] = viewport.convertToViewportPoint(right, top);
      const place = {
        left: Math.min(x1, x2) / viewport.width,
        top: Math.min(y1, y2) / viewport.height,
        width: Math.abs(x2 - x1) / viewport.width,
        height: Math.abs(y2 - y1) / viewport.height,
      };
      return url ? { place, address: url } : { place, page: await findPage(pdf, dest) };
    }),
  );
};

/**
 * A document without fonts of its own is drawn with the machine's. The library makes their letters as wide as the document
 * has them, except where it takes a font such as Arial for granted. Android lacks that one, and letters would overlap.
 * With the library's own fonts, those that they lack would be missing.
 */
const fitLetters = (page: PDFPageProxy, fontIds: readonly string[]): void => {
  for (const id of fontIds)
    page.commonObjs.get(id, (font: { readonly missingFile?: boolean }) => {
      if (font.missingFile) Object.defineProperty(font, "remeasure", { value: true });
    });
};

type TextContent = Awaited<ReturnType<PDFPageProxy["getTextContent"]>>;

const readText = ({ items }: TextContent): string =>
  items.map((item) => ("str" in item ? item.str + (item.hasEOL ? "\n" : "") : "")).join("");

/** The library keeps the pictures of every page that was drawn. Gives a function that leaves them to the last pages only. */
const keepFewPictures = () => {
  const drawn = new Set<PDFPageProxy>();
  return (page: PDFPageProxy): void => {
    drawn.delete(page);
    drawn.add(page);
    const [oldest] = drawn;
    if (!oldest || drawn.size <= PAGES_WITH_PICTURES) return;
    drawn.delete(oldest);
    oldest.cleanup();
  };
};

const openPage = async (
  pdf: PDFDocumentProxy,
  index: number,
  onDraw: (page: PDFPageProxy) => void,
): Promise<PdfPage> => {
  const page = await pdf.getPage(index + 1);
  const { width: pageWidth, height: pageHeight } = page.getViewport({ scale: 1 });
  const [links, content] = await Promise.all([readLinks(pdf, page), page.getTextContent()]);
  fitLetters(page, Object.keys(content.styles));
  return {
    ratio: pageWidth / pageHeight,
    links,
    text: readText(content),
    draw(canvas, width) {
      const pixels = Math.min(width * devicePixelRatio, MOST_PIXELS, (MOST_PIXELS * pageWidth) / pageHeight);
      const viewport = page.getViewport({ scale: pixels / pageWidth });
      Object.assign(canvas, { width: Math.floor(viewport.width), height: Math.floor(viewport.height) });
      const task = page.render({ canvas, viewport });
      onDraw(page);
      // Drawing fails when it is cancelled. Of a damaged page, what can be read is drawn all the same.
      task.promise.catch(() => {});
      return () => {
        task.cancel();
        // Browsers free the pixels of a removed canvas late.
        Object.assign(canvas, { width: 0, height: 0 });
      };
    },
  };
};

/** Fails when the file is no PDF document, or cannot be had. */
export const openPdf = (
  url: string,
): { readonly opened: Promise<PdfDocument>; readonly close: () => void } => {
  const loading = getDocument({
    url,
    cMapUrl: "/pdf/cmaps/",
    standardFontDataUrl: "/pdf/standard_fonts/",
    wasmUrl: "/pdf/wasm/",
    // Chromium's own decoder shows a scanned page half a second sooner, but leafing on takes 760 MB with it, not 480.
    isImageDecoderSupported: false,
  });
  const onDraw = keepFewPictures();
  return {
    opened: loading.promise.then((pdf) => ({
      pageCount: pdf.numPages,
      openPage: (index) => openPage(pdf, index, onDraw),
    })),
    close: () => void loading.destroy(),
  };
};
