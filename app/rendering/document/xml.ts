/**
 * The outline of a shape as numbers: 0 x y moves the pen, 1 x y draws a line, 2 x1 y1 x y a quadratic curve, 3 x1 y1 x2 y2 x y a
 * cubic one, 4 closes. Its text is only written when somebody reads it, which takes longer than drawing it.
 */
export type Outline = readonly number[];

/** An element of a label's drawing. Elements never change: whoever wants another makes another. */
export interface XmlElement {
  readonly name: string;
  readonly attributes: Readonly<Record<string, string | number>>;
  readonly children: readonly XmlNode[];
  /** Of a `path`, in place of the attribute `d`. */
  readonly outline?: Outline;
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
