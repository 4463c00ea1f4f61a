/*
 * Sends whole command texts to a virtual printer and looks at the labels that come out, where
 * comparing commands alone wouldn't show the effect of settings left over from earlier labels.
 * `print` feeds the texts in order to one new printer and fails on any mistake it noted; `lookAt`
 * gives the drawing of the last label.
 */
import { expect, test } from "vitest";
import type { PrinterModel } from "../../../server/printers/model";
import { VirtualPrinter } from "../../../server/printers/virtualPrinter";
import { encodePng } from "../../core/png";
import { testModel } from "../../testing/printer.node";
import { createCommandsForAlignmentImage } from "./alignmentLabel";
import { createZebraString, type LabelPrinter } from "./labelFormat";
import { testMessage } from "./testMessage";

const png = Buffer.from(encodePng({ width: 8, height: 1, bits: Uint8Array.of(0b10100000) }));
/**
 * The picture is passed as bare Base64 here, which works because a text without a comma is taken
 * whole. The given printer is spread last, so a test can replace the size.
 */
const label = (printer: LabelPrinter, numberToPrint = 1) =>
  createZebraString(
    { png: png.toString("base64"), numberToPrint, size: { width: 2, height: 1 } },
    { dpi: 203, labelSize: "2x1", ...printer },
  ).build();

/** A printer that has heard all of this, and how its labels look. */
const print = (model: Partial<PrinterModel>, ...texts: readonly string[]) => {
  const printer = new VirtualPrinter({ ...testModel, ...model });
  const conversation = printer.converse({ answer: () => undefined, end: () => undefined });
  for (const text of texts) conversation.receive(Buffer.from(text));
  expect(printer.mistakes).toEqual([]);
  return printer;
};
const lookAt = (...said: Parameters<typeof print>) => print(...said).labels.at(-1)?.svg;

test.each(["ZD421", "QLn320"])("a label stands where it stands, whatever a %s printed before", (model) => {
  const printer = { model, configuration: { labelHorizontalOffset: -5, labelVerticalOffset: -3 } };
  const others = [label(printer), createCommandsForAlignmentImage(printer), testMessage("Test", {})];
  const alone = lookAt({}, label({ model }));
  for (const other of others) expect(lookAt({}, other, label({ model }))).toBe(alone);
  // Shows that the offsets really move a label; without this, the equal drawings above would prove
  // nothing.
  expect(lookAt({}, label(printer))).not.toBe(alone);
  expect(lookAt({}, label(printer), testMessage("Test", {}))).toBe(lookAt({}, testMessage("Test", {})));
});

test("a cutter cuts a roll behind each label, and leaves labels alone that are cut already", () => {
  const configuration = { cutterInstalled: true };
  const roll = { paper: { width: 2 }, hasCutter: true };
  const { labels } = print(roll, label({ labelSize: "2", configuration }, 3));
  expect(labels.map(({ isCut }) => isCut)).toEqual([true, true, true]);
  // The size 2x1 has a height, so these labels count as cut already, although the printer has a
  // cutter.
  const stickers = print({ hasCutter: true }, label({ configuration }, 3));
  expect(stickers.labels.map(({ isCut }) => isCut)).toEqual([false, false, false]);
});

test("a test print reads as its printer is called", () => {
  // The accented letters arrive as UTF-8, and the ampersand must stay a plain character, as only a
  // backslash before it makes a line break.
  expect(print({}, testMessage("Küche & Café", {})).labels[0]?.texts).toEqual(["Küche & Café"]);
});
