/*
 * Describes sample labels as plain data, from which `buildLabel` makes templates. Small helpers
 * make items, rows and whole labels, and the records at the end combine them with sizes, fields
 * and the codes expected from a scanner. Values reach an item either through its own settings or
 * through `fields`, under a tag or under the item's position. A key such as "0.0.1" therefore has
 * to change when columns, rows or items before it are added or moved. The photo is encoded once,
 * when the module loads, and is shared by the labels that show it.
 */
import { encode } from "fast-png";
import { toName } from "../../core/expression";
import { base64 } from "../../platform/base64";
import { ItemType } from "../document/ItemType";
import { GlyphorNutritionFormat } from "../nutrition/deriveNutritionValues";
import type { SheetItem, SheetLabel, SheetRow } from "./buildLabel";

/**
 * Gives only settings and no layout. Items that need a font, a weight or a size of their own are
 * written out in full, with the layout as their third part.
 */
const text = (input: string): SheetItem => [ItemType.Text, { input }];
/**
 * The item holds no value itself, only the key to look for in the label's `fields`. The tag
 * "allergens" goes with `fields.text.allergens`, and "lot" with `fields.qrcode.lot`, so a tag and
 * its key have to be renamed together.
 */
const tagged = (type: ItemType, tag: string): SheetItem => [type, { tag }];
/**
 * Has no words of its own: they come from the label's `name`, for which `buildLabel` has a
 * default. Several labels share this row, and those that need another size spread it into a new
 * object instead of changing it.
 */
const name: SheetRow = { items: [[ItemType.ProductName]], wrap: true };

/**
 * Used by two labels, one that may wrap and one that may not, so that the same words show both
 * ways of making a long name fit.
 */
const LONG_NAME = "Slow-roasted heirloom tomato and basil soup with garlic croutons and aged parmesan";
/**
 * Seconds in a day: 24 * 60 * 60.
 */
const DAY = 86_400;
/**
 * These rows have no size, so that each label can choose. In "date code" they get 20 each, which
 * with the name's 40 and the employee's 20 makes 100. At 300 dpi they get the default third. Both
 * tags need an entry in `fields.duration`, so a label that uses these rows has to pass `durations`
 * as well.
 */
const dates: readonly SheetRow[] = [
  { align: "Left", items: [text("Prep"), tagged(ItemType.Date, "prep"), tagged(ItemType.Time, "prep")] },
  { align: "Left", items: [text("Use by"), tagged(ItemType.Date, "useBy"), tagged(ItemType.Time, "useBy")] },
];
/**
 * The keys are the tags that date, time, duration and burnout items refer to. `useBy` lies 259,200
 * seconds, or three days, after a `prep` of zero.
 */
const durations = { prep: { value: 0 }, useBy: { value: 3 * DAY, interval: 2 } };

/**
 * Both sides of the photo, whose 4,096 grey values run row by row. Places are counted from the
 * middle, so x and y go from -32 to 31. Inside the ball the grey is 70 in the middle, 254 at the
 * far left and 121 at the far right, where x is 31. It has to stay below 256, since a `Uint8Array`
 * would wrap larger values round to dark ones: the brightest possible is 70 + 120 + 64.
 */
const SIZE = 64;
/** A grey ball on white, as dark as photos are. */
const photo = `data:image/png;base64,${base64.encode(
  encode({
    width: SIZE,
    height: SIZE,
    channels: 1,
    data: Uint8Array.from({ length: SIZE * SIZE }, (_, at) => {
      const [x, y] = [(at % SIZE) - SIZE / 2, Math.floor(at / SIZE) - SIZE / 2];
      const distance = (x * x + y * y) / (SIZE / 2) ** 2;
      return distance > 1 ? 255 : Math.round(70 + 120 * distance - 2 * x);
    }),
  }),
)}`;
/**
 * Carries the picture inside the markup as a data address, so that nothing has to be loaded. The
 * 64s repeat `SIZE` by hand and have to change with it, or the photo is scaled. One label uses
 * this both as an item's setting and as a field.
 */
const photoMarkup = `<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><image width="64" height="64" href="${photo}"/></svg>`;
/**
 * Small, but it covers several ways of writing shapes. The rectangle gives only `rx`, which then
 * counts for `ry` too. The path has a half circle from 8,16 to 16,16, and then a triangle that is
 * never closed, whose relative pairs lead from 22,6 to 26,18 and 30,6; the minus in "4-12" is all
 * that parts the two numbers. The last colour stands in `style` instead of `fill`, and `gray` is
 * neither black nor white, with a darkness of about 0.5.
 */
const logo = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 24">
  <rect x="1" y="1" width="46" height="22" rx="11" fill="none" stroke="black" stroke-width="2"/>
  <path d="M8 16a4 4 0 1 1 8 0zM22 6l4 12 4-12" fill="#000"/>
  <circle cx="38" cy="12" r="5" style="fill: gray"/>
</svg>`;

/**
 * Without a `dailyVal` the field stays undefined, which is not the same as 0: trans fat and
 * protein have no daily value, while added sugars have one of 0.
 */
const nutrient = (label: string, quantity: number, unit: string, dailyVal?: number) => ({
  name: label,
  quantity,
  unit,
  dailyVal,
});
/**
 * All nutrition panels share these figures, so that their pictures differ only by format, size and
 * extra settings. Among them are zeros, fractions and nutrients without a daily value. Any change
 * here alters each of the panels at once.
 */
const facts = {
  servings: "8",
  servingSize: "1 cup (228g)",
  calories: 280,
  nutrients: [
    nutrient("Total Fat", 9, "g", 12),
    nutrient("Saturated Fat", 4.5, "g", 23),
    nutrient("Trans Fat", 0, "g"),
    nutrient("Cholesterol", 35, "mg", 12),
    nutrient("Sodium", 850, "mg", 37),
    nutrient("Total Carbohydrates", 34, "g", 12),
    nutrient("Dietary Fiber", 4, "g", 14),
    nutrient("Total Sugars", 6, "g"),
    nutrient("Added Sugars", 0, "g", 0),
    nutrient("Protein", 15, "g"),
  ],
  vitamins: [
    nutrient("Vitamin D", 0, "mcg", 0),
    nutrient("Calcium", 320, "mg", 25),
    nutrient("Iron", 1.6, "mg", 8),
    nutrient("Potassium", 510, "mg", 10),
  ],
};
/**
 * The table is the only item in the only row, so it gets the whole label. Width and height are
 * inches. `more` is spread last, so it can add settings such as `useCondensedFont` and also
 * replace a figure or the format.
 */
const panel = (format: string, width: number, height: number, more = {}): SheetLabel => ({
  width,
  height,
  columns: [{ rows: [{ items: [[ItemType.Nutrition, { ...facts, format, ...more }]] }] }],
});

/**
 * Puts the name of the format in the upper quarter and the bars in the rest. `more` replaces whole
 * properties and does not merge into them: the label on its side spreads this result and then
 * gives its own `columns`, which drops the caption and both sizes. The expected `codes` are not
 * derived from `input`, so both have to be changed together. A UPC is expected with a zero in
 * front: "012345678905" is listed as "0012345678905".
 */
const barcode = (format: string, input: unknown, more: Partial<SheetLabel> = {}): SheetLabel => ({
  columns: [
    {
      rows: [
        { size: 25, items: [text(format)] },
        { size: 75, items: [[ItemType.Barcode, { format, input }]] },
      ],
    },
  ],
  ...more,
});

/** Labels with all kinds of items, and with whatever is hard to draw. The tests compare each with a stored picture. */
export const sheet: Readonly<Record<string, SheetLabel>> = {
  "date code": {
    columns: [
      {
        rows: [
          { ...name, size: 40 },
          ...dates.map((row) => ({ ...row, size: 20 })),
          { size: 20, align: "Left", items: [[ItemType.Employee]] },
        ],
      },
    ],
    fields: { duration: durations },
  },
  "date code at 300 dpi": {
    dpi: 300,
    columns: [{ rows: [name, ...dates] }],
    fields: { duration: durations },
  },
  "long name": {
    name: LONG_NAME,
    columns: [
      {
        rows: [
          { ...name, size: 70 },
          { size: 30, items: [text("Keep refrigerated")] },
        ],
      },
    ],
  },
  "long name in one line": { name: LONG_NAME, columns: [{ rows: [{ items: [[ItemType.ProductName]] }] }] },
  "fonts of several kinds": {
    columns: [
      {
        rows: [
          {
            items: [
              [ItemType.Text, { input: "Bold" }, { fontWeight: 800 }],
              [ItemType.Text, { input: "italic" }, { fontStyle: "italic" }],
            ],
          },
          { items: [[ItemType.Text, { input: "condensed, 0123456789" }, { fontStyle: "condensed" }]] },
          {
            items: [
              [ItemType.Text, { input: "Small" }, { minFont: 10 }],
              [ItemType.Text, { input: "and large" }, { minFont: 20 }],
            ],
          },
          {
            maxFont: 12,
            align: "Right",
            items: [[ItemType.Text, { input: "Mono, 12 dots" }, { font: "Mono" }]],
          },
        ],
      },
    ],
  },
  "from right to left": {
    name: "מרק עגבניות (12/31/26)",
    columns: [{ rows: [name, { wrap: true, align: "Right", items: [text("לשימוש עד 3/14/26, 6:05")] }] }],
  },
  "other letters": {
    columns: [
      {
        rows: ["Ντοματόσουπα", "Томатный суп", "Súp cà chua, żurek"].map((words) => ({
          items: [text(words)],
        })),
      },
    ],
  },
  "letters that no font has": { name: "トマトスープ 12/31", columns: [{ rows: [name] }] },
  "what was entered": {
    height: 2,
    columns: [
      {
        rows: [
          {
            items: [
              text("Lot"),
              [ItemType.TextInput, { label: "Lot", input: "A-17" }],
              [ItemType.NumberInput, { label: "Box", input: "4" }],
            ],
          },
          { items: [[ItemType.DateTimeInput, { label: "Packed", input: "3/11/26, 6:05 AM" }]] },
          {
            wrap: true,
            items: [
              text("Contains"),
              [ItemType.MultiSelectInput, { label: "Allergens", input: ["Milk", "Wheat", "Soy"] }],
            ],
          },
          { items: [[ItemType.NetWeightInput, { label: "Net weight", input: "18.5", unit: "oz" }]] },
          { items: [[ItemType.WeightInput, { label: "Weight", input: "2.25", unit: "lb" }]] },
        ],
      },
    ],
  },
  durations: {
    columns: [
      {
        rows: [
          { items: [tagged(ItemType.Duration, "useBy")] },
          { items: [[ItemType.DurationDate, { label: "Thawed", input: "1773300000" }]] },
        ],
      },
    ],
    fields: { duration: durations },
  },
  "where it was made": {
    height: 2,
    columns: [
      {
        rows: [
          { wrap: true, items: [[ItemType.Company]] },
          { wrap: true, align: "Left", items: [[ItemType.Location]] },
        ],
      },
    ],
  },
  "of the product": {
    columns: [
      {
        rows: [
          { wrap: true, items: [[ItemType.ProductField, { product: "ingredients" }]] },
          { items: [tagged(ItemType.TextTag, "allergens")] },
        ],
      },
    ],
    fields: { text: { allergens: "Milk, wheat" } },
    variables: [
      { key: toName("ingredients"), value: "Tomatoes, onions, cream, olive oil, garlic, salt, basil" },
    ],
  },
  price: {
    columns: [
      {
        rows: [
          { items: [text("Only"), [ItemType.Price, { currency: "$", price: "6.5", priceType: "fixed" }]] },
        ],
      },
    ],
  },
  "price by weight, in its barcode": {
    codes: ["0212345003954"],
    width: 3,
    columns: [
      {
        rows: [
          {
            size: 30,
            items: [
              [ItemType.WeightInput, { label: "Weight", input: "8", unit: "oz" }],
              [ItemType.PriceField],
            ],
          },
          {
            size: 70,
            items: [
              [
                ItemType.Barcode,
                {
                  format: "upc",
                  input: {
                    numberSystem: "2",
                    manufacturerCode: "12345",
                    productCodeSource: "calculatedFromPrice",
                  },
                },
              ],
            ],
          },
        ],
      },
    ],
    fields: {
      price: {
        "0.0.1": { currency: "$", price: "7.9", priceType: "variable", unit: "lb", weightItemId: "0.0.0" },
      },
    },
  },
  upc: { codes: ["0012345678905"], ...barcode("upc", "012345678905") },
  "ean 13 on its side": {
    codes: ["4006381333931"],
    ...barcode("ean13", "4006381333931"),
    width: 1,
    height: 2,
    columns: [
      { rotation: 90, rows: [{ items: [[ItemType.Barcode, { format: "ean13", input: "4006381333931" }]] }] },
    ],
  },
  "ean 8 and itf 14": {
    codes: ["96385074", "10012345678902"],
    width: 3,
    columns: [
      { rows: [{ items: [[ItemType.Barcode, { format: "ean8", input: "96385074" }]] }] },
      { rows: [{ items: [[ItemType.BarcodeField, { format: "itf14", tag: "case" }]] }] },
    ],
    fields: { barcode: { case: "10012345678902" } },
  },
  "code 128 at 300 dpi": { codes: ["SOUP-12"], ...barcode("code128", "SOUP-12"), dpi: 300 },
  "qr codes": {
    codes: ["https://kevra.example/soup", "Lot A-17, Käse"],
    columns: [
      { rows: [{ items: [[ItemType.QrCode, { input: "https://kevra.example/soup" }]] }] },
      { rows: [{ items: [tagged(ItemType.QrCodeField, "lot")] }] },
    ],
    fields: { qrcode: { lot: "Lot A-17, Käse" } },
  },
  weekdays: {
    columns: [
      {
        rows: [
          { items: [text("M  T  W  T  F  S  S")] },
          { items: [[ItemType.Burnout, { durationTag: "useBy" }]] },
          { items: [[ItemType.Burnout, {}, { value: [1, 6, 7] }]] },
        ],
      },
    ],
    fields: { duration: durations },
  },
  pictures: {
    columns: [
      {
        rows: [
          {
            items: [
              [ItemType.Svg, { input: logo }],
              [ItemType.InfoLibImage, { imageData: photoMarkup }],
            ],
          },
          { items: [[ItemType.SvgField], [ItemType.InfoLibImageField, { condition: "=1 > 2" }]] },
        ],
      },
    ],
    fields: { svg: { "0.1.0": logo }, image: { "0.1.1": { imageData: photoMarkup } } },
  },
  "what cannot be drawn": {
    width: 3,
    height: 2,
    columns: [
      { rows: [{ items: [[ItemType.Barcode, { input: "123" }]] }, { items: [[ItemType.QrCode, {}]] }] },
      {
        rows: [
          { items: [[ItemType.Svg, { input: "<svg><br></svg>" }]] },
          { items: [[ItemType.InfoLibImage]] },
          { items: [[ItemType.TextInput, { label: "Lot" }]] },
        ],
      },
    ],
  },
  "white on black": {
    codes: ["A-17", "0012345678905"],
    invertColors: true,
    columns: [
      {
        rows: [
          name,
          {
            items: [
              [ItemType.QrCode, { input: "A-17" }],
              [ItemType.Barcode, { input: "012345678905" }],
            ],
          },
        ],
      },
    ],
  },
  "one row in black": { columns: [{ rows: [name, { invertColors: true, items: [text("USE FIRST")] }] }] },
  "turned each way": {
    height: 2,
    columns: [0, 90, 180, 270].map((rotation) => ({
      rotation,
      rows: [{ wrap: true, items: [text(`Turned by ${rotation}`)] }],
    })),
  },
  "frames and padding": {
    padding: { top: 5, bottom: 5 },
    border: { useBorder: true, top: 3, right: 3, bottom: 3, left: 3, style: "solid" },
    columns: (["dashed", "dotted"] as const).map((style) => ({
      padding: { left: 10, right: 10 },
      border: { useBorder: true, top: 4, right: 4, bottom: 4, left: 4, dash: 12, gap: 6, style },
      rows: [{ wrap: true, items: [text(`A ${style} frame`)] }],
    })),
  },
  "nutrition facts": panel(GlyphorNutritionFormat.Vertical, 2, 4),
  "nutrition facts, narrow": panel(GlyphorNutritionFormat.VerticalOld, 1.5, 3, {
    useCondensedFont: true,
    condenseVitamins: true,
  }),
  "nutrition facts in a paragraph": panel(GlyphorNutritionFormat.Linear, 3, 1),
  "nutrition facts in a small paragraph": panel(GlyphorNutritionFormat.LinearOld, 2, 1),
};

/** Tables, which only a browser draws. */
export const panels: Readonly<Record<string, SheetLabel>> = {
  tabular: panel(GlyphorNutritionFormat.Tabular, 4, 1.5),
  "tabular, condensed": panel(GlyphorNutritionFormat.TabularCondensed, 4, 1.5),
  "tabular, more condensed": panel(GlyphorNutritionFormat.TabularMicroCondensed, 4, 1),
  "tabular, small": panel(GlyphorNutritionFormat.TabularSmall, 3, 1),
};
