/*
 * Checks in which order and with which severity issues are listed, and that their keys and values
 * become readable text.
 */
import { expect, test } from "vitest";
import { ErrorType, WarningType } from "../../rendering/document/issues";
import { createWarningList, stringifyValue, warningErrorKeyToMsg } from "./warnings";

test("what blocks a print comes first", () => {
  // The type alone doesn't decide the severity, so both cases share it and differ only in their
  // handling.
  const tooSmall = (minFontHandling: string) => ({
    type: WarningType.MinFontSizeConstraintBroken,
    details: { minFontHandling },
  });
  const barcode = { type: WarningType.BarcodeCreationError, details: { value: "123" } };
  // The blocking issue is the last one of the last image and still comes first. The others keep
  // their order, and the image without issues adds nothing.
  expect(
    createWarningList([
      { inkvelIssues: [barcode, tooSmall("noAction")] },
      {},
      { inkvelIssues: [{ type: ErrorType.NoFontsLoaded }, tooSmall("errorBlockPrinting")] },
    ]).map(({ type, value, severity }) => [type, value, severity]),
  ).toEqual([
    [WarningType.MinFontSizeConstraintBroken, undefined, "error"],
    [WarningType.BarcodeCreationError, "123", "warning"],
    [WarningType.MinFontSizeConstraintBroken, undefined, "warning"],
    [ErrorType.NoFontsLoaded, undefined, "warning"],
  ]);
});

test("warnings are told in words", () => {
  const keys = [...Object.values(WarningType), ErrorType.FormulaEvaluationError, ErrorType.NoFontsLoaded];
  for (const key of keys) expect(warningErrorKeyToMsg(key)).not.toContain("Unknown error");
  // Every object inherits `toString`, so this key shows that only the table's own entries count.
  for (const key of [ErrorType.Unknown, "toString"])
    expect(warningErrorKeyToMsg(key)).toBe(`Unknown error: ${key}`);
  expect(stringifyValue("123")).toBe("Value: 123");
  for (const value of [undefined, "", 0]) expect(stringifyValue(value)).toBeUndefined();
});
