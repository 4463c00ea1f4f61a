/*
 * Turns the issues found while labels were drawn into one list for the preview, and puts them into
 * words. `createWarningList` flattens the issues of all images and grades them. The type it passes
 * on is the key for `warningErrorKeyToMsg`, and the value is what `stringifyValue` makes readable.
 */
import { t } from "../../core/translator";
import { ErrorType, type Issue, WarningType } from "../../rendering/document/issues";
import type { LabelImage } from "../../rendering/pipeline/LabelImage";

export interface PreviewWarning {
  readonly type: string;
  /** The value that is wrong, such as that of a code that can't be drawn. */
  readonly value?: unknown;
  /** An error keeps the label from being printed. */
  readonly severity: "error" | "warning";
}

/**
 * Needs both the type and the handling in its details. The same type with another handling or
 * without details is a warning, and so is every other type.
 */
const getSeverity = ({ type, details }: Issue): PreviewWarning["severity"] =>
  type === WarningType.MinFontSizeConstraintBroken && details?.minFontHandling === "errorBlockPrinting"
    ? "error"
    : "warning";

/** Collects the issues of all images, errors first. */
export function createWarningList(
  results: readonly Partial<Pick<LabelImage, "inkvelIssues">>[],
): readonly PreviewWarning[] {
  // An image without `inkvelIssues` counts as one with an empty list. Equal issues aren't merged,
  // so five bad codes give five warnings.
  const warnings = results.flatMap(({ inkvelIssues = [] }) =>
    inkvelIssues.map((issue) => ({
      type: issue.type,
      value: issue.details?.value,
      severity: getSeverity(issue),
    })),
  );
  // Two passes keep the order of the images within each severity. A further severity would need a
  // pass of its own, or its issues would be dropped here.
  return [
    ...warnings.filter(({ severity }) => severity === "error"),
    ...warnings.filter(({ severity }) => severity === "warning"),
  ];
}

/**
 * The entries are functions, so a text is translated when it is asked for and not once when the
 * module loads.
 */
const MESSAGES: Readonly<Record<string, () => string>> = {
  [WarningType.BadSvgMarkup]: () => t("SVG image error"),
  [WarningType.BarcodeCreationError]: () => t("Unable to render barcode."),
  [WarningType.BarcodeMightBeTooSmall]: () => t("Barcode too small to scan."),
  [WarningType.ContentDoesNotFit]: () => t("Content outside print area."),
  [WarningType.FDAMinFontSizeBroken]: () => t("Text smaller than FDA requirement."),
  [WarningType.MinFontSizeConstraintBroken]: () => t("Too much text."),
  [WarningType.MaxFontSizeConstraintBroken]: () => t("Text is too large."),
  [WarningType.MissingItemData]: () => t("Required item missing data."),
  [WarningType.MissingLetters]: () => t("Some characters print as boxes."),
  [WarningType.PrintheadLeverOpen]: () => t("Printhead lever is open."),
  [WarningType.PrinterLidOpen]: () => t("Printer lid is open."),
  [WarningType.QRCreationError]: () => t("Unable to render QR code."),
  [WarningType.UnknownItemType]: () => t("Unknown item type."),
  [WarningType.UnknownNutritionFactsFormat]: () => t("Nutrition facts format not recognized."),
  [ErrorType.FormulaEvaluationError]: () => t("Error evaluating formula."),
  [ErrorType.NoFontsLoaded]: () => t("Error loading font data."),
};

/**
 * Without the check for own keys, `toString` would find the inherited method and show its result
 * instead of the unknown error.
 */
export const warningErrorKeyToMsg = (key: string): string =>
  (Object.hasOwn(MESSAGES, key) ? MESSAGES[key]?.() : undefined) ?? t("Unknown error: %{key}", { key });

export const stringifyValue = (value: unknown): string | undefined => {
  // Leaves out every falsy value, so 0 and false give no text either.
  if (!value) return undefined;
  // Objects are written as JSON, since `String` would give "[object Object]" for a plain one.
  const text = typeof value === "object" ? JSON.stringify(value) : String(value as string | number);
  return t("Value: %{value}", { value: text });
};
