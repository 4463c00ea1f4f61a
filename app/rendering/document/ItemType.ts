/** The kinds of items on a label, as templates name them. */
export const ItemType = {
  Text: "Text",
  TextTag: "TextTag",
  TextInput: "TextInput",
  NumberInput: "NumberInput",
  DateTimeInput: "DateTimeInput",
  SelectInput: "SelectInput",
  MultiSelectInput: "MultiSelectInput",
  NetWeightInput: "NetWeightInput",
  WeightInput: "WeightInput",
  Date: "Date",
  Time: "Time",
  Duration: "Duration",
  DurationDate: "DurationDate",
  Employee: "Employee",
  Company: "Company",
  Location: "Location",
  ProductName: "ProductName",
  ProductField: "ProductField",
  Price: "Price",
  PriceField: "PriceField",
  Barcode: "Barcode",
  BarcodeField: "BarcodeField",
  QrCode: "QRcode",
  QrCodeField: "QrCodeField",
  Svg: "Svg",
  SvgField: "SvgField",
  InfoLibImage: "InfoLibImage",
  InfoLibImageField: "InfoLibImageField",
  Burnout: "Burnout",
  Nutrition: "Nutrition",
  Empty: "Empty",
} as const;

/**
 * The union of the values, not of the keys: "QRcode" belongs to it, "QrCode" doesn't. It shares
 * its name with the constant, so one import brings both.
 */
export type ItemType = (typeof ItemType)[keyof typeof ItemType];

/** Items for whose value people are asked when they print the label. */
export const AT_PRINT_TIME_TYPES: readonly ItemType[] = [
  ItemType.DateTimeInput,
  ItemType.DurationDate,
  ItemType.NetWeightInput,
  ItemType.NumberInput,
  ItemType.TextInput,
  ItemType.WeightInput,
  ItemType.MultiSelectInput,
];

/**
 * Goes by the list and not by the name: "DurationDate" gives true, "SelectInput" false, and so
 * does undefined. Comparing with some lets it take any string, which includes would refuse on a
 * list of ItemType.
 */
export const isInputType = (type: string | undefined): type is ItemType =>
  AT_PRINT_TIME_TYPES.some((known) => known === type);
