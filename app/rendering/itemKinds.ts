import { WarningType } from "./document/issues";
import { ItemType } from "./document/ItemType";
import type { ItemRenderer } from "./document/results";
import type { TemplateDocument } from "./document/template";
import type { DerivationOptions, ItemValue } from "./document/values";
import type { RenderContext } from "./values/RenderContext";

/** Finds out what an item says on one label. */
export type Deriver = (
  template: TemplateDocument,
  itemId: string,
  options: DerivationOptions,
  renderContext: RenderContext,
) => ItemValue;

interface ItemKind {
  readonly derive: Deriver;
  /** None for texts, since those that stand side by side are drawn together, and for what cannot be printed. */
  readonly draw?: ItemRenderer;
  readonly isText: boolean;
}

export const notImplemented: Deriver = () => ({ value: "{NOT IMPLEMENTED}" });

const notDrawn: ItemRenderer = ({ location }) => ({
  warnings: [{ type: WarningType.UnknownItemType, details: { location } }],
});

const text = (derive: Deriver): ItemKind => ({ derive, isText: true });
const graphic = (derive: Deriver, draw: ItemRenderer): ItemKind => ({ derive, draw, isText: false });

const itemKinds: Readonly<Record<ItemType, ItemKind>> = {
  [ItemType.Text]: text(notImplemented),
  [ItemType.TextTag]: text(notImplemented),
  [ItemType.TextInput]: text(notImplemented),
  [ItemType.NumberInput]: text(notImplemented),
  [ItemType.DateTimeInput]: text(notImplemented),
  [ItemType.SelectInput]: { derive: notImplemented, isText: false },
  [ItemType.MultiSelectInput]: text(notImplemented),
  [ItemType.NetWeightInput]: text(notImplemented),
  [ItemType.WeightInput]: text(notImplemented),
  [ItemType.Date]: text(notImplemented),
  [ItemType.Time]: text(notImplemented),
  [ItemType.Duration]: text(notImplemented),
  [ItemType.DurationDate]: text(notImplemented),
  [ItemType.Employee]: text(notImplemented),
  [ItemType.Company]: text(notImplemented),
  [ItemType.Location]: text(notImplemented),
  [ItemType.ProductName]: text(notImplemented),
  [ItemType.ProductField]: text(notImplemented),
  [ItemType.Price]: text(notImplemented),
  [ItemType.PriceField]: text(notImplemented),
  [ItemType.Barcode]: graphic(notImplemented, notDrawn),
  [ItemType.BarcodeField]: graphic(notImplemented, notDrawn),
  [ItemType.QrCode]: graphic(notImplemented, notDrawn),
  [ItemType.QrCodeField]: graphic(notImplemented, notDrawn),
  [ItemType.Svg]: graphic(notImplemented, notDrawn),
  [ItemType.SvgField]: graphic(notImplemented, notDrawn),
  [ItemType.InfoLibImage]: graphic(notImplemented, notDrawn),
  [ItemType.InfoLibImageField]: graphic(notImplemented, notDrawn),
  [ItemType.Burnout]: graphic(notImplemented, notDrawn),
  [ItemType.Nutrition]: graphic(notImplemented, notDrawn),
  [ItemType.Empty]: text(notImplemented),
};

/** Templates of a newer version may have kinds that nobody here knows. */
export const getItemKind = (type: string): ItemKind | undefined =>
  Object.hasOwn(itemKinds, type) ? itemKinds[type as ItemType] : undefined;

export const isTextType = (type: string): boolean => getItemKind(type)?.isText ?? false;
