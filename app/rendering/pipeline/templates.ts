import { keepBy } from "../document/keepBy";
import type { TemplateDocument } from "../document/template";
import { translateGlyphorTemplate } from "../document/translateTemplate";
import type { XmlElement } from "../document/xml";

/** Most labels of a day have the same few templates. */
const MOST_TEMPLATES = 30;
const keepDocument = keepBy<XmlElement>(MOST_TEMPLATES);

/** Labels come with copies of their template, so only its content tells whether it is the same. */
export const getLabelDocument = (template: TemplateDocument, dpi: number): XmlElement =>
  keepDocument(`${dpi} ${JSON.stringify(template)}`, () => translateGlyphorTemplate(template, { dpi }));
