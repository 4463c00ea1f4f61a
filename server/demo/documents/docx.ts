/*
 * Packs a word-processor file in memory: a zip archive of three XML parts, namely the content
 * types, the relationship that leads to the main part, and the text itself. Each given string
 * becomes one paragraph with a single run, in the given order. The parts find each other by path,
 * so renaming word/document.xml means changing it in the content types and in the relationship as
 * well.
 */
import { strToU8, zipSync } from "fflate";

/**
 * An XML declaration must be the very first thing in a part, so nothing, not even a blank, may
 * come before it.
 */
const HEAD = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>';
const OFFICE = "http://schemas.openxmlformats.org";
const TYPE = "application/vnd.openxmlformats";

const paragraph = (text: string) => `<w:p><w:r><w:t>${text}</w:t></w:r></w:p>`;

/** A text of plain paragraphs, as an office program keeps it. */
export const writeDocx = (paragraphs: readonly string[]): Uint8Array =>
  zipSync({
    "[Content_Types].xml": strToU8(
      `${HEAD}<Types xmlns="${OFFICE}/package/2006/content-types">
        <Default Extension="rels" ContentType="${TYPE}-package.relationships+xml"/>
        <Override PartName="/word/document.xml" ContentType="${TYPE}-officedocument.wordprocessingml.document.main+xml"/>
      </Types>`,
    ),
    "_rels/.rels": strToU8(
      `${HEAD}<Relationships xmlns="${OFFICE}/package/2006/relationships">
        <Relationship Id="document" Type="${OFFICE}/officeDocument/2006/relationships/officeDocument" Target="word/document.xml"/>
      </Relationships>`,
    ),
    "word/document.xml": strToU8(
      `${HEAD}<w:document xmlns:w="${OFFICE}/wordprocessingml/2006/main"><w:body>${paragraphs.map(paragraph).join("")}</w:body></w:document>`,
    ),
  });
