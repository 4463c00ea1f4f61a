/*
 * Ties each kind of template item to the function that derives its value and, for graphics, to the
 * one that draws it. The pairs sit in one record typed over `ItemType`, so a new member of that
 * type doesn't compile until it has an entry here. Lookups take a plain string, since the type
 * comes from template data, and a type without an entry gives undefined in place of an error.
 * `isTextType` goes through the same lookup, so both agree on what is known.
 */
import { ItemType } from "./document/ItemType";
import type { ItemRenderer } from "./document/results";
import { renderBarcode } from "./graphics/renderBarcode";
import { renderBurnout } from "./graphics/renderBurnout";
import { renderImage, renderSvg } from "./graphics/renderPicture";
import { renderQrCode } from "./graphics/renderQrCode";
import { deriveNutritionValues } from "./nutrition/deriveNutritionValues";
import { renderNutrition } from "./nutrition/renderNutrition";
import type { Deriver } from "./values/Deriver";
import {
  deriveBarcodeFieldValue,
  deriveBarcodeValue,
  deriveBurnoutValue,
  deriveImageFieldValue,
  deriveImageValue,
  deriveInputValue,
  deriveQRCodeFieldValue,
  deriveSvgFieldValue,
} from "./values/graphics";
import {
  deriveCompanyValue,
  deriveEmployeeNameValue,
  deriveFdaNetWeightValue,
  deriveLocationValue,
  deriveMultiSelectValue,
  derivePriceValue,
  deriveProductNameValue,
  deriveProductVariableValue,
  deriveTextInputValue,
  deriveTextTagValue,
  deriveTextValue,
  deriveWeightValue,
} from "./values/texts";
import {
  deriveRenderedDateValue,
  deriveRenderedDurationDateValue,
  deriveRenderedDurationValue,
  deriveTimeValue,
} from "./values/times";

interface ItemKind {
  readonly derive: Deriver;
  /**
   * Draws the item. Missing for texts, which are drawn together with their neighbours, and for items that aren't
   * printed.
   */
  readonly draw?: ItemRenderer;
  /**
   * Can't be worked out from a missing `draw`: `SelectInput` has no `draw` and still isn't a text.
   */
  readonly isText: boolean;
}

export const notImplemented: Deriver = () => ({ value: "{NOT IMPLEMENTED}" });

/**
 * Leaves `draw` out on purpose: a single text has no picture of its own.
 */
const text = (derive: Deriver): ItemKind => ({ derive, isText: true });
/**
 * Asks for `draw` as a parameter, so a graphic without a renderer doesn't compile.
 */
const graphic = (derive: Deriver, draw: ItemRenderer): ItemKind => ({ derive, draw, isText: false });

/**
 * Kinds with the same look share a renderer and differ only in where their value comes from:
 * `Barcode` and `BarcodeField` both use `renderBarcode`. The three plain inputs for text, number
 * and date likewise share `deriveTextInputValue`.
 */
const itemKinds: Readonly<Record<ItemType, ItemKind>> = {
  [ItemType.Text]: text(deriveTextValue),
  [ItemType.TextTag]: text(deriveTextTagValue),
  [ItemType.TextInput]: text(deriveTextInputValue),
  [ItemType.NumberInput]: text(deriveTextInputValue),
  [ItemType.DateTimeInput]: text(deriveTextInputValue),
  [ItemType.SelectInput]: { derive: notImplemented, isText: false },
  [ItemType.MultiSelectInput]: text(deriveMultiSelectValue),
  [ItemType.NetWeightInput]: text(deriveFdaNetWeightValue),
  [ItemType.WeightInput]: text(deriveWeightValue),
  [ItemType.Date]: text(deriveRenderedDateValue),
  [ItemType.Time]: text(deriveTimeValue),
  [ItemType.Duration]: text(deriveRenderedDurationValue),
  [ItemType.DurationDate]: text(deriveRenderedDurationDateValue),
  [ItemType.Employee]: text(deriveEmployeeNameValue),
  [ItemType.Company]: text(deriveCompanyValue),
  [ItemType.Location]: text(deriveLocationValue),
  [ItemType.ProductName]: text(deriveProductNameValue),
  [ItemType.ProductField]: text(deriveProductVariableValue),
  [ItemType.Price]: text(derivePriceValue),
  [ItemType.PriceField]: text(derivePriceValue),
  [ItemType.Barcode]: graphic(deriveBarcodeValue, renderBarcode),
  [ItemType.BarcodeField]: graphic(deriveBarcodeFieldValue, renderBarcode),
  [ItemType.QrCode]: graphic(deriveInputValue, renderQrCode),
  [ItemType.QrCodeField]: graphic(deriveQRCodeFieldValue, renderQrCode),
  [ItemType.Svg]: graphic(deriveInputValue, renderSvg),
  [ItemType.SvgField]: graphic(deriveSvgFieldValue, renderSvg),
  [ItemType.InfoLibImage]: graphic(deriveImageValue, renderImage),
  [ItemType.InfoLibImageField]: graphic(deriveImageFieldValue, renderImage),
  [ItemType.Burnout]: graphic(deriveBurnoutValue, renderBurnout),
  [ItemType.Nutrition]: graphic(deriveNutritionValues, renderNutrition),
  [ItemType.Empty]: text(notImplemented),
};

/** Templates of a newer version may have kinds that nobody here knows. */
export const getItemKind = (type: string): ItemKind | undefined =>
  Object.hasOwn(itemKinds, type) ? itemKinds[type as ItemType] : undefined;

/**
 * False has two meanings: a known kind that isn't a text, such as `QrCode`, or a type without an
 * entry. Use `getItemKind` where the two must be told apart.
 */
export const isTextType = (type: string): boolean => getItemKind(type)?.isText ?? false;
