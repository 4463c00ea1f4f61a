/*
 * Tests the rules behind the label settings: offsets that depend on a label's direction, the
 * choice of sizes and stocks, the stepping of typed numbers, the drawing of a reel, and the checks
 * of addresses and ports. The functions are called directly with small made-up data, and nothing
 * is rendered.
 */
import { expect, it } from "vitest";
import type { LabelSizeEntry } from "../peripherals/state/printerLabelSizes";
import {
  getAdjustedVerticalOffset,
  getOffsetAfterFlip,
  getPrinterDefaultAlignment,
  getStoredVerticalOffset,
  isDefaultAlignment,
} from "./alignment";
import { drawReel } from "./components/labelSettings/labelReel";
import { ipAddressSoftValidator, ipAddressValidator } from "./ipAddresses";
import { buildLabelSizeSections, getNewLabels, stepNumber } from "./labelSizeChoice";
import { portSoftValidator, portValidator } from "./ports";

it("a reversed label has its own place, from which its offset counts", () => {
  const correction = 4;
  expect(getPrinterDefaultAlignment("Inverted", correction)).toEqual({
    horizontalOffset: 0,
    verticalOffset: 4,
  });
  // Offset 4 is the default place of an inverted label, not of one without a direction.
  expect(isDefaultAlignment(undefined, 0, 4, correction)).toBe(false);
  const directions = [undefined, "Normal", "Inverted"];
  const shown = directions.map((direction) => getAdjustedVerticalOffset(direction, 6, correction));
  // The stored 6 is shown as -6 without a direction, and as 4 - 6 = -2 when inverted. Storing the
  // shown values must give 6 again.
  expect(shown).toEqual([-6, 6, -2]);
  const stored = directions.map((direction, at) =>
    getStoredVerticalOffset(direction, shown[at] ?? 0, correction),
  );
  expect(stored).toEqual([6, 6, 6]);
});

it.each([
  [0, "Inverted", 4],
  [13, "Inverted", 15],
  [4, "Normal", 0],
  [-13, "Normal", -15],
] as const)("an offset of %i becomes another one when labels turn %s", (offset, orientation, moved) => {
  expect(getOffsetAfterFlip(offset, orientation, 4)).toBe(moved);
});

const size = (width: number, height: number, more: Partial<LabelSizeEntry> = {}): LabelSizeEntry => ({
  label: `${width}x${height}`,
  virtual: 1,
  width,
  height,
  labelCount: 1,
  ...more,
});
/**
 * Has the same size as a plain 2x1, so the id has to tell the two apart.
 */
const freezer = size(2, 1, { id: "freezer", label: "Freezer", virtual: 0 });

it("people choose among the sizes of their labels, and what the printer has is among them", () => {
  const virtual = [size(2, 10), size(2, 6), size(1, 1)];
  // 2x8 is not among the known sizes, yet it must be listed, in numeric order before 2x10.
  const [sizes, ...others] = buildLabelSizeSections({ profiles: [], virtual }, "2x8");
  expect(sizes?.data.map(({ label }) => label)).toEqual(["1x1", "2x6", "2x8", "2x10", "Custom"]);
  expect(others).toEqual([]);
  const titles = buildLabelSizeSections({ profiles: [freezer], virtual }).map(({ title }) => title);
  expect(titles).toEqual(["Profiles", "Sizes"]);
});

// Each row holds the choice, the present stock and the change to save. An undefined stock equals
// null, so the last row changes nothing.
it.for([
  ["freezer", "freezer", undefined],
  ["freezer", null, { labelSize: "2x1", mediaProfile: "freezer" }],
  ["2x1", "freezer", { labelSize: "2x1", mediaProfile: null }],
  ["2x1", undefined, undefined],
] as const)("%s instead of a 2x1 of %s is %o", ([value, mediaProfile, expected]) => {
  expect(getNewLabels(value, { profiles: [freezer] }, { labelSize: "2x1", mediaProfile })).toEqual(expected);
});

it("a number keeps its decimals when it is stepped", () => {
  // A lone point is no number and counts as 0; "1." has no decimals, so it gives "2".
  expect([stepNumber("2.2", -1), stepNumber(".", 1), stepNumber("", 1), stepNumber("1.", 1)]).toEqual([
    "1.2",
    "1",
    "1",
    "2",
  ]);
});

it("marks on the drawing of a label stay as large as on paper", () => {
  const [wide, square] = [drawReel(2, 1), drawReel(1, 1)];
  expect([wide, square]).toMatchObject([
    { width: 148, height: 104, label: { x: 10, y: 30, width: 128, height: 64 } },
    { width: 148, height: 168, label: { x: 10, y: 30, width: 128, height: 128 } },
  ]);
  // Both labels are drawn 128 wide, so the one of width 2 has half the scale.
  expect(wide.fontSize).toBe(square.fontSize / 2);
  // The mark is centred on 74, half of the drawing's width of 148.
  expect(wide.marks[0]).toEqual([
    [74 - 15.5676 / 2, 30],
    [74 + 15.5676 / 2, 30],
  ]);
});

it.each([
  [
    ipAddressValidator,
    ["1.2.3.4", "192.168.001.010"],
    ["256.1.1.1", "1.2.3", "0001.1.1.1", " 1.2.3.4", "", '1.1.1.1"'],
  ],
  [ipAddressSoftValidator, ["", "25", "192.168.", "1.2.3"], ["256", "1..2", "1.2.3.4."]],
  [portValidator, ["0", "0080", "65535"], ["", "09999", "65536", "123456"]],
  [portSoftValidator, ["", "6553"], ["00000"]],
])("%o knows where a printer can be", (isValid, right, wrong) => {
  // One comparison shows both that the right texts pass and that the wrong ones are dropped.
  expect([...right, ...wrong].filter(isValid)).toEqual(right);
});
