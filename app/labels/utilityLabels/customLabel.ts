/*
 * Turns a stored label into one with somebody's own text, size and alignment. The stored document
 * is the base, and the steps change its `row1` and `item1`, the names that `documents.ts` gives to
 * the first row and item.
 */
import type { Label } from "../printing/PrintRequest";
import { scalePrinterFontSize } from "./fontSize";
import { addVar, build, createTemplate, textConst, updateRow } from "./templateBuilder";

/** In points. */
const fontSizesMap = {
  "Extra Large": 30,
  Large: 25,
  Medium: 20,
  Small: 15,
  "Extra Small": 10,
} as const;
export type FontSize = keyof typeof fontSizesMap;
const TEXT_ALIGNS = ["Left", "Center", "Right"] as const;
export type TextAlign = (typeof TEXT_ALIGNS)[number];

export interface CustomText {
  readonly text: string;
  readonly fontSize: FontSize;
  readonly textAlign: TextAlign;
}

/** Puts somebody's own words on the label. */
export function createCustomLabel(label: Label, { text, fontSize, textAlign }: CustomText): Label {
  const { id, width, height, data } = label.template;
  const template = build(createTemplate({}, data ?? {}), [
    updateRow("row1", { align: textAlign, maxFont: scalePrinterFontSize(fontSizesMap[fontSize]) }),
    addVar(textConst(text), ["item1"]),
  ]);
  // The label passed in isn't changed. Id, width and height come after the spread, so those of the
  // stored template win over what was built.
  return {
    ...label,
    template: { ...template, id, width, height },
    templateVars: { fields: { text: { item1: text } } },
  };
}
