export const WarningType = {
  BadSvgMarkup: "BadSvgMarkup",
  BarcodeCreationError: "BarcodeCreationError",
  BarcodeMightBeTooSmall: "BarcodeMightBeTooSmall",
  ContentDoesNotFit: "ContentDoesNotFit",
  FDAMinFontSizeBroken: "FDAMinFontSizeBroken",
  MinFontSizeConstraintBroken: "MinFontSizeConstraintBroken",
  MaxFontSizeConstraintBroken: "MaxFontSizeConstraintBroken",
  MissingItemData: "MissingItemData",
  MissingLetters: "MissingLetters",
  PrintheadLeverOpen: "PrintheadLeverOpen",
  PrinterLidOpen: "PrinterLidOpen",
  QRCreationError: "QRCreationError",
  UnknownItemType: "UnknownItemType",
  UnknownNutritionFactsFormat: "UnknownNutritionFactsFormat",
} as const;

export const ErrorType = {
  FormulaEvaluationError: "FormulaEvaluationError",
  NoFontsLoaded: "NoFontsLoaded",
  Unknown: "Unknown",
} as const;

/** The place of an issue on the label: an item, or without `itemId` the texts of a row. */
export interface ItemLocation {
  readonly sectionId: string;
  readonly columnId: string;
  readonly rowId: string;
  readonly itemId?: string;
}

type TypeOf<Types> = Types[keyof Types];

/** A warning or an error. The label is drawn all the same, with something in place of what could not be. */
export interface Issue {
  readonly type: TypeOf<typeof WarningType> | TypeOf<typeof ErrorType>;
  readonly details?: { readonly location?: ItemLocation; readonly [detail: string]: unknown };
  readonly error?: unknown;
}
