/*
 * Describes label templates as rows of items and turns a template into the two JSON texts that are
 * stored for it. Small constants and functions build the items, `labelTemplates` arranges them in
 * rows, and `templateDocuments` gives each item an id and splits it between the two texts. That id
 * is what joins them again: the layout, the settings, the rules and the references between items
 * all use it. A field's tag has to be a key in the template's `tags` as well, and nothing here
 * checks that.
 */
import { toGlobalId } from "../../../app/core/globalId";
import { idOf } from "../../../app/core/uuid";
import { COMPANY_FONT } from "../fonts/companyFonts";

/** An item on a label, with its settings in the template. */
interface Item {
  readonly type: string;
  /**
   * Goes into the layout, while what the item prints or asks for is described by `settings` in the
   * other text.
   */
  readonly text: string;
  /** The name by which settings of other items refer to this one. */
  readonly id?: string;
  /**
   * Stored with the layout and not with the settings, unlike the other options of an input.
   */
  readonly useScale?: true;
  /**
   * Stored under the item's id. An item without settings gets an empty object there, so each id in
   * the layout has an entry.
   */
  readonly settings?: Readonly<Record<string, unknown>>;
}

/**
 * The sizes of a template's rows add up to 100, as in 40 + 20 + 25 + 15 for the date code. Nothing
 * enforces this, so a change to one row needs a matching change in another.
 */
interface Row {
  /** Percent of the label's height. */
  readonly size: number;
  /**
   * Center if missing.
   */
  readonly align?: "Left" | "Center" | "Right";
  readonly wrap?: true;
  readonly items: readonly Item[];
}

interface DemoTemplate {
  readonly name: string;
  readonly width: number;
  /** Null for continuous stock. */
  readonly height: number | null;
  readonly media: string;
  /**
   * Describes the template from outside, like `name`, `media` and `requiresAuth`:
   * `templateDocuments` puts none of these into its texts.
   */
  readonly requiresInput?: true;
  readonly requiresAuth?: true;
  readonly font?: string;
  /** The fields that labels fill in, with the names that people see. */
  readonly tags: Readonly<Record<string, Readonly<Record<string, string>>>>;
  /**
   * The position of a row and of an item within it gives the generated ids, so inserting a row
   * renumbers those after it. Anything that is referred to by id needs an explicit `id`.
   */
  readonly rows: readonly Row[];
  /** Limits on what people may enter. */
  readonly rules?: readonly Rule[];
}

/**
 * States what has to hold for an entry to be accepted. With operands `["weight", 0]` and operator
 * `>`, a weight of 0.4 passes, and a weight of 0 is answered with the message.
 */
interface Rule {
  /** An item, and what people's entry in it is compared with. */
  readonly operands: readonly [id: string, formula: string | number];
  readonly operator: "<" | "<=" | ">" | ">=" | "==" | "!=";
  readonly message: string;
}

/**
 * Fixed words need no input from people, so the same string serves as the item's text and as the
 * value that it prints.
 */
const text = (words: string): Item => ({ type: "Text", text: words, settings: { input: words } });
/**
 * The words only name the item in the layout. The value comes through the tag, which a label fills
 * in.
 */
const field = (type: string, words: string, tag: string): Item => ({ type, text: words, settings: { tag } });
const productName: Item = { type: "ProductName", text: "Label name" };
const employee: Item = { type: "Employee", text: "Employee" };
const product = (name: string): Item => ({ type: "ProductField", text: name, settings: { product: name } });

/**
 * `options` refers to a list by this id, so whoever stores the list has to pass the same name,
 * including its capitals. The names in use, "Allergens" and "Portion", are keys of `labelOptions`.
 */
export const optionSetIdOf = (name: string) => idOf("label options", name);

/**
 * Several templates share these item objects. That works because `templateDocuments` copies each
 * item before it adds an id and a row. The first element is the word "Prep", which the thawing
 * template cuts off with `slice(1)` to put "Pulled" in its place.
 */
const prepared = [text("Prep"), field("Date", "Prep date", "prep"), field("Time", "Prep time", "prep")];
const useBy = [text("Use by"), field("Date", "Use-by date", "useBy"), field("Time", "Use-by time", "useBy")];
/**
 * The keys are the tags used by `prepared` and `useBy`. Templates that call these times something
 * else, such as "Opened", list the same tags with their own names.
 */
const durations = { prep: "Prep", useBy: "Use by" };

/** A field that people fill in at every print. */
const input = (type: string, label: string, more: Partial<Item> = {}): Item => ({
  ...more,
  type,
  text: label,
  settings: { label, ...more.settings },
});

/** In seconds. */
const FIVE_DAYS = 5 * 24 * 3600;

/**
 * For a fixed price. The template for goods sold by weight has its own price item, because that
 * one must name the item that holds the weight.
 */
const price: Item = { type: "Price", text: "Price", settings: { currency: "$", price: "=price" } };

/** The product's own number and its price. */
const shopCode: Item = {
  type: "Barcode",
  text: "Barcode",
  settings: {
    format: "upc",
    input: { numberSystem: "2", manufacturerCode: "=plu", productCodeSource: "calculatedFromPrice" },
  },
};

/** A list from which people choose at every print. */
const options = (name: string, minSelections?: number): Item => ({
  type: "MultiSelectInput",
  text: name,
  settings: { label: name, optionListId: toGlobalId("LabelOptionSet", optionSetIdOf(name)), minSelections },
});

/**
 * Adds the percentage of the daily need as a formula, not as a number. For "=fat" and 78 it is
 * "=fat / 78 * 100", so 39 g give 50. Without a daily need, or with 0, the spread adds nothing and
 * `dailyVal` is absent, which also rules out a division by zero.
 */
const nutrient = (name: string, quantity: string, unit: string, dailyNeed?: number) => ({
  name,
  quantity,
  unit,
  ...(dailyNeed && { dailyVal: `${quantity} / ${dailyNeed} * 100` }),
});

/**
 * Each daily need is in the unit given beside it, and the formula doesn't convert: sodium counts
 * in mg against 2300, so 1150 mg give 50. Changing a unit means changing the need too. Total
 * sugars and protein have none and so show no percentage.
 */
const nutritionFacts: Item = {
  type: "Nutrition",
  text: "Nutrition facts",
  settings: {
    format: "Small Label",
    servings: "=servings",
    servingSize: "=serving_size",
    calories: "=calories",
    nutrients: [
      nutrient("Total Fat", "=fat", "g", 78),
      nutrient("Saturated Fat", "=saturated_fat", "g", 20),
      nutrient("Cholesterol", "=cholesterol", "mg", 300),
      nutrient("Sodium", "=sodium", "mg", 2300),
      nutrient("Total Carbohydrates", "=carbohydrates", "g", 275),
      nutrient("Dietary Fiber", "=fiber", "g", 28),
      nutrient("Total Sugars", "=sugars", "g"),
      nutrient("Added Sugars", "=added_sugars", "g", 50),
      nutrient("Protein", "=protein", "g"),
    ],
    vitamins: [
      nutrient("Vitamin D", "=vitamin_d", "mcg", 20),
      nutrient("Calcium", "=calcium", "mg", 1300),
      nutrient("Iron", "=iron", "mg", 18),
      nutrient("Potassium", "=potassium", "mg", 4700),
    ],
  },
};

/**
 * `satisfies` checks each template against `DemoTemplate` but keeps the exact keys, from which
 * `TemplateName` is made; a type annotation would widen them to string. Within a template, an id
 * in `rules` or in `weightItemId` must match an item's explicit `id`, as "weight" and "portions"
 * do. The two rules on portions work together and accept 1 to 40.
 */
export const labelTemplates = {
  "date code": {
    name: "Date code 2 x 1",
    width: 2,
    height: 1,
    media: "2x1 prep",
    tags: { duration: durations },
    rows: [
      { size: 40, wrap: true, items: [productName] },
      { size: 20, align: "Left", items: prepared },
      { size: 25, align: "Left", items: useBy },
      { size: 15, align: "Left", items: [employee] },
    ],
  },
  allergens: {
    name: "Date code with allergens 2 x 1",
    width: 2,
    height: 1,
    media: "2x1 prep",
    requiresInput: true,
    tags: { duration: durations },
    rows: [
      { size: 35, wrap: true, items: [productName] },
      {
        size: 25,
        wrap: true,
        items: [text("Contains"), options("Allergens", 1)],
      },
      { size: 20, align: "Left", items: prepared },
      { size: 20, align: "Left", items: useBy },
    ],
  },
  contains: {
    name: "What a product contains 2 x 1",
    width: 2,
    height: 1,
    media: "2x1 prep",
    tags: { duration: durations },
    rows: [
      { size: 35, wrap: true, items: [productName] },
      { size: 45, wrap: true, items: [text("Contains"), product("Allergens")] },
      { size: 20, align: "Left", items: useBy },
    ],
  },
  opened: {
    name: "Opened 2 x 1",
    width: 2,
    height: 1,
    media: "2x1 prep",
    requiresInput: true,
    tags: { duration: { prep: "Opened" } },
    rows: [
      { size: 40, wrap: true, items: [productName] },
      { size: 30, align: "Left", items: [text("Opened"), field("Date", "Opened", "prep")] },
      {
        size: 30,
        align: "Left",
        items: [
          text("Use by"),
          input("DurationDate", "Use by", {
            settings: {
              duration: { value: FIVE_DAYS, interval: 2 },
              atPrintTimeAdjustments: "reductionsAndAdditions",
            },
          }),
        ],
      },
    ],
  },
  thawing: {
    name: "Thawing 2 x 1",
    width: 2,
    height: 1,
    media: "2x1 prep",
    tags: { duration: { prep: "Pulled", thawed: "Thawed", useBy: "Use by" } },
    rows: [
      { size: 34, wrap: true, items: [productName] },
      { size: 22, align: "Left", items: [text("Pulled"), ...prepared.slice(1)] },
      { size: 22, align: "Left", items: [text("Thawed"), field("Date", "Thawed date", "thawed")] },
      { size: 22, align: "Left", items: useBy },
    ],
  },
  "grab and go": {
    name: "Grab & go 3 x 2",
    width: 3,
    height: 2,
    media: "3x2 to go",
    tags: { duration: durations, text: { allergens: "Allergens" } },
    rows: [
      { size: 20, wrap: true, items: [productName] },
      { size: 22, wrap: true, align: "Left", items: [product("ingredients")] },
      { size: 11, align: "Left", items: [text("Contains"), field("TextTag", "Allergens", "allergens")] },
      { size: 14, items: [text("Best before"), field("Date", "Use-by date", "useBy"), price] },
      { size: 33, items: [shopCode] },
    ],
  },
  shelf: {
    name: "Shelf price 3 x 2",
    width: 3,
    height: 2,
    media: "3x2 to go",
    tags: {},
    rows: [
      { size: 25, wrap: true, items: [productName] },
      { size: 22, wrap: true, items: [product("ingredients")] },
      { size: 20, items: [options("Portion"), price] },
      { size: 33, items: [shopCode] },
    ],
  },
  nutrition: {
    name: "Nutrition facts 3 x 2",
    width: 3,
    height: 2,
    media: "3x2 to go",
    tags: {},
    rows: [
      { size: 20, items: [productName] },
      { size: 80, items: [nutritionFacts] },
    ],
  },
  "by weight": {
    name: "By weight 3 x 2",
    width: 3,
    height: 2,
    media: "3x2 to go",
    requiresInput: true,
    tags: { duration: durations },
    rows: [
      { size: 35, wrap: true, items: [productName] },
      {
        size: 25,
        items: [
          input("WeightInput", "Weight", { id: "weight", useScale: true, settings: { defaultUnit: "lb" } }),
          {
            type: "Price",
            text: "Price",
            settings: {
              currency: "$",
              price: "=price_per_pound",
              priceType: "variable",
              unit: "lb",
              weightItemId: "weight",
            },
          },
        ],
      },
      { size: 20, items: useBy },
      { size: 20, items: [employee] },
    ],
    rules: [{ operands: ["weight", 0], operator: ">", message: "Weigh it first" }],
  },
  order: {
    name: "Order 3 x 2",
    width: 3,
    height: 2,
    media: "3x2 to go",
    requiresInput: true,
    tags: {},
    rows: [
      { size: 30, wrap: true, items: [productName] },
      { size: 25, items: [text("For"), input("TextInput", "Guest")] },
      { size: 20, items: [input("NumberInput", "Portions", { id: "portions" }), text("portions")] },
      { size: 25, items: [text("Pick up"), input("DateTimeInput", "Pick up")] },
    ],
    rules: [
      { operands: ["portions", 1], operator: ">=", message: "At least one portion" },
      { operands: ["portions", 40], operator: "<=", message: "We cook for 40 at most" },
    ],
  },
  "buffet sign": {
    name: "Buffet sign, 2 wide",
    width: 2,
    height: null,
    media: "2 in. roll",
    font: COMPANY_FONT,
    requiresAuth: true,
    tags: { text: { allergens: "Allergens" } },
    rows: [
      { size: 60, wrap: true, items: [productName] },
      { size: 40, wrap: true, items: [field("TextTag", "Allergens", "allergens")] },
    ],
  },
} satisfies Readonly<Record<string, DemoTemplate>>;

/**
 * Follows the keys above, so renaming a template makes the labels that still use its old name fail
 * to compile.
 */
export type TemplateName = keyof typeof labelTemplates;

/** The two texts that a template is stored as: its layout, and the settings of its items. */
export function templateDocuments({ width, height, tags, rows, rules, font }: DemoTemplate) {
  // Indexes start at 0 and ids at 1: the second item of the third row becomes "item3-2" in "row3".
  // An explicit id wins, so references to it stay valid when rows move. Ids have to be unique
  // within the template, because the objects built from them below keep just the last of two equal
  // keys.
  const items = rows.flatMap((row, at) =>
    row.items.map((item, position) => ({
      ...item,
      id: item.id ?? `item${at + 1}-${position + 1}`,
      row: `row${at + 1}`,
    })),
  );
  // Makes pairs of id and row, which serve twice below: the ids alone give the column its order,
  // and the whole pairs become the `rows` object.
  const layoutRows = rows.map(({ size, align = "Center", wrap = false }, at) => {
    // Must be built exactly as `row` is above, or the filter finds no items and the row stays
    // empty.
    const id = `row${at + 1}`;
    // Filtering keeps the items in their order within the row. The second row for goods by weight
    // gets `["weight", "item2-2"]`.
    return [id, { order: items.filter(({ row }) => row === id).map((item) => item.id), size, align, wrap }];
  });
  // Rows are the only division that templates choose, so they all sit in one section with one
  // column, each at 100 percent. Every level lists its children's ids in `order`.
  const layout = {
    order: ["section1"],
    sections: { section1: { order: ["column1"], size: 100, padding: { top: 0, bottom: 0 } } },
    columns: {
      column1: { order: layoutRows.map(([id]) => id), size: 100, padding: { left: 0, right: 0 } },
    },
    rows: Object.fromEntries(layoutRows),
    items: Object.fromEntries(
      items.map(({ id, type, text: words, useScale }) => [id, { type, text: words, useScale }]),
    ),
  };
  // `JSON.stringify` leaves out what is undefined, so a missing font or `useScale` doesn't appear,
  // whereas the null height of continuous stock is kept. The rules share one object with the
  // settings and are written last, so no item may have the id "validationRules".
  return {
    template: JSON.stringify({ size: { width, height }, layout, tags, font }),
    templateVars: JSON.stringify({
      ...Object.fromEntries(items.map(({ id, settings = {} }) => [id, settings])),
      ...(rules && { validationRules: rules }),
    }),
  };
}
