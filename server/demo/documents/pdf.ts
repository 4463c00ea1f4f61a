/**
 * Writes a PDF by hand from pages of a title, lines and an optional link. Each page is first drawn
 * as text operators, then wrapped in numbered objects, and last the objects are joined while their
 * positions are noted for the table at the end. Object numbers are worked out beforehand, so the
 * order of the objects must match them.
 */
export interface PdfPage {
  readonly title: string;
  readonly lines: readonly string[];
  /** An address, which stands below the lines. */
  readonly link?: string;
}

/**
 * Parentheses delimit a PDF string and the backslash escapes in it, so "a(b)" becomes "a\(b\)".
 */
const escape = (text: string) => text.replace(/[\\()]/g, "\\$&");

const LETTER = [0, 0, 612, 792];
const LINK_TOP = 90;

const drawPage = ({ title, lines, link }: PdfPage): string =>
  [
    "BT /Bold 22 Tf 72 700 Td 26 TL",
    `(${escape(title)}) Tj T* /Text 13 Tf 22 TL`,
    ...lines.map((line) => `T* (${escape(line)}) Tj`),
    "ET",
    link && `BT /Text 13 Tf 0 0.3 0.7 rg 72 ${LINK_TOP} Td (${escape(link)}) Tj ET`,
  ]
    .filter(Boolean)
    .join("\n");

/** A document of texts in the fonts that every reader has. Its letters are those of Latin-1. */
export const writePdf = (pages: readonly PdfPage[]): Buffer => {
  // Objects 1 to 4 are the catalog, the page list and two fonts; from there a page takes three
  // numbers: itself, its content and its link. The second page is thus 8, with 9 and 10.
  const idOfPage = (index: number) => 5 + index * 3;
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${idOfPage(index)} 0 R`).join(" ")}] >>`,
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold /Encoding /WinAnsiEncoding >>",
    ...pages.flatMap((page, index) => {
      const id = idOfPage(index);
      const content = drawPage(page);
      // The link object is written even for a page without a link, which merely doesn't refer to
      // it; leaving it out would shift the numbers of later pages.
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [${LETTER.join(" ")}] /Contents ${id + 1} 0 R
           /Resources << /Font << /Text 3 0 R /Bold 4 0 R >> >> /Annots [${page.link ? `${id + 2} 0 R` : ""}] >>`,
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
        `<< /Type /Annot /Subtype /Link /Border [0 0 0] /Rect [72 ${LINK_TOP - 6} 400 ${LINK_TOP + 14}]
           /A << /S /URI /URI (${escape(page.link ?? "")}) >> >>`,
      ];
    }),
  ];
  let text = "%PDF-1.4\n";
  const places = objects.map((object, index) => {
    // Counted in characters, which equals bytes because Latin-1 writes one byte for each. Another
    // encoding would make these positions wrong, and the stream lengths too.
    const place = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    // A table entry must be exactly 20 bytes long, so the blank before the line break counts.
    return `${String(place).padStart(10, "0")} 00000 n \n`;
  });
  const start = text.length;
  text += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join("")}`;
  text += `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`;
  return Buffer.from(text, "latin1");
};
