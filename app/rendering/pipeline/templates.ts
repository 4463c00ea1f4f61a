import type { TemplateDocument } from "../document/template";
import { translateGlyphorTemplate } from "../document/translateTemplate";
import type { XmlElement } from "../document/xml";

const MOST_TEMPLATES = 30;

/** By all that the translation depends on. Labels come with copies of their template, so only its content tells it. */
const translated = new Map<string, XmlElement>();

/** Most labels of a day have the same few templates. */
export function getLabelDocument(template: TemplateDocument, dpi: number): XmlElement {
  const key = `${dpi} ${JSON.stringify(template)}`;
  const known = translated.get(key);
  if (known) return known;
  const document = translateGlyphorTemplate(template, { dpi });
  if (translated.size >= MOST_TEMPLATES) translated.clear();
  translated.set(key, document);
  return document;
}
