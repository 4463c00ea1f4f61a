import { SaxesParser } from "saxes";
import { joinLetters, type Lettering, type Outline, toPathText } from "./outline";

/** An element of a label's drawing. Elements never change: whoever wants another makes another. */
export interface XmlElement {
  readonly name: string;
  readonly attributes: Readonly<Record<string, string | number>>;
  readonly children: readonly XmlNode[];
  /** The outline of a `path`, in place of the attribute `d`. */
  readonly outline?: Outline;
  /** The outline of a `path` that shows a text. */
  readonly lettering?: Lettering;
}

export type XmlNode = XmlElement | string;

export const element = (
  name: string,
  attributes: XmlElement["attributes"] = {},
  children: readonly XmlNode[] = [],
): XmlElement => ({ name, attributes, children });

export const path = (outline: Outline, attributes: XmlElement["attributes"] = {}): XmlElement => ({
  name: "path",
  attributes,
  children: [],
  outline,
});

export const textPath = (lettering: Lettering, attributes: XmlElement["attributes"] = {}): XmlElement => ({
  name: "path",
  attributes,
  children: [],
  lettering,
});

/** Drawing programs shorten the names of their namespaces with these. */
const ENTITY = /<!ENTITY\s+([^\s%]+)\s+(["'])(.*?)\2/g;

/** Throws for markup that is not well formed. */
export function parseXml(text: string): XmlElement {
  const root: XmlNode[] = [];
  const open: XmlNode[][] = [root];
  const add = (node: XmlNode) => open.at(-1)?.push(node);
  const parser = new SaxesParser();
  parser.on("doctype", (declaration) => {
    for (const [, name = "", , value = ""] of declaration.matchAll(ENTITY)) parser.ENTITIES[name] = value;
  });
  parser.on("opentag", ({ name, attributes }) => {
    const children: XmlNode[] = [];
    add({ name, attributes, children });
    open.push(children);
  });
  parser.on("closetag", () => {
    open.pop();
  });
  parser.on("text", add);
  parser.on("cdata", add);
  parser.write(text).close();
  const found = root.find((node) => typeof node !== "string");
  if (!found) throw new Error("The markup has no element");
  return found;
}

const ESCAPED: Readonly<Record<string, string>> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
/** Makes a text safe in markup. Control characters are removed, which copied texts may contain and markup can't. */
const escape = (text: string): string =>
  text.replace(/[&<>"]/g, (letter) => ESCAPED[letter] ?? letter).replace(/[\p{Cc}\p{Cs}]/gu, " ");

export function serializeXml(node: XmlNode): string {
  if (typeof node === "string") return escape(node);
  const { name, attributes, children, lettering } = node;
  const outline = lettering ? joinLetters(lettering) : node.outline;
  const all = Object.entries(outline ? { ...attributes, d: toPathText(outline) } : attributes);
  const start = `${name}${all.map(([key, value]) => ` ${key}="${escape(String(value))}"`).join("")}`;
  return children.length > 0 ? `<${start}>${children.map(serializeXml).join("")}</${name}>` : `<${start}/>`;
}

/** The element and all below it that fulfil the condition, in the order of the text. */
export function findElements(
  root: XmlElement,
  condition: (candidate: XmlElement) => boolean,
): readonly XmlElement[] {
  const found: XmlElement[] = [];
  const visit = (node: XmlNode) => {
    if (typeof node === "string") return;
    if (condition(node)) found.push(node);
    node.children.forEach(visit);
  };
  visit(root);
  return found;
}

/** Replaces elements of a tree; null removes one. Unchanged parts are shared, not copied. */
export function replaceElements(
  root: XmlElement,
  replace: (candidate: XmlElement) => XmlElement | null | undefined,
): XmlElement {
  const visit = (node: XmlNode): XmlNode | null => {
    if (typeof node === "string") return node;
    const replaced = replace(node);
    if (replaced !== undefined) return replaced;
    const children = node.children.map(visit);
    if (children.every((child, at) => child === node.children[at])) return node;
    return { ...node, children: children.filter((child) => child !== null) };
  };
  const visited = visit(root);
  return visited === null || typeof visited === "string" ? element(root.name) : visited;
}

/** Reads a number. An invalid text gives the fallback, an empty one 0. */
export const parseNumericAttribute = (text: string | number | undefined, fallback = 0): number => {
  const value = Number(text);
  return Number.isNaN(value) ? fallback : value;
};
