import { toGlobalId } from "../../../app/core/globalId";
import { idOf } from "../rows";

/** One thing on a label, and what the template says about it. */
interface Item {
  readonly type: string;
  readonly text: string;
  readonly settings?: Readonly<Record<string, unknown>>;
}

interface Row {
  /** Percent of the label's height. */
  readonly size: number;
  readonly align?: "Left" | "Center" | "Right";
  readonly wrap?: true;
  readonly items: readonly Item[];
}

interface DemoTemplate {
  readonly name: string;
  readonly width: number;
  /** None for continuous stock. */
  readonly height: number | null;
  readonly media: string;
  readonly requiresInput?: true;
  readonly requiresAuth?: true;
  /** The fields that labels fill in, with the names that people see. */
  readonly tags: Readonly<Record<string, Readonly<Record<string, string>>>>;
  readonly rows: readonly Row[];
}

const text = (words: string): Item => ({ type: "Text", text: words, settings: { input: words } });
const field = (type: string, words: string, tag: string): Item => ({ type, text: words, settings: { tag } });
const productName: Item = { type: "ProductName", text: "Label name" };
const employee: Item = { type: "Employee", text: "Employee" };
const product = (name: string): Item => ({ type: "ProductField", text: name, settings: { product: name } });

export const optionSetIdOf = (name: string) => idOf("label options", name);

const prepared = [text("Prep"), field("Date", "Prep date", "prep"), field("Time", "Prep time", "prep")];
const useBy = [text("Use by"), field("Date", "Use-by date", "useBy"), field("Time", "Use-by time", "useBy")];
const durations = { prep: "Prep", useBy: "Use by" };

export const labelTemplates = {
  "date code": {
    name: "Date code 2 x 1",
    width: 2,
    height: 1,
    media: "2 x 1 removable",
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
    media: "2 x 1 removable",
    requiresInput: true,
    tags: { duration: durations },
    rows: [
      { size: 35, wrap: true, items: [productName] },
      {
        size: 25,
        wrap: true,
        items: [
          text("Contains"),
          {
            type: "MultiSelectInput",
            text: "Allergens",
            settings: {
              label: "Allergens",
              optionListId: toGlobalId("LabelOptionSet", optionSetIdOf("Allergens")),
            },
          },
        ],
      },
      { size: 20, align: "Left", items: prepared },
      { size: 20, align: "Left", items: useBy },
    ],
  },
  "grab and go": {
    name: "Grab & go 3 x 2",
    width: 3,
    height: 2,
    media: "3 x 2 permanent",
    tags: { duration: durations, text: { allergens: "Allergens" } },
    rows: [
      { size: 25, wrap: true, items: [productName] },
      { size: 35, wrap: true, align: "Left", items: [product("ingredients")] },
      { size: 15, align: "Left", items: [text("Contains"), field("TextTag", "Allergens", "allergens")] },
      { size: 25, items: [text("Best before"), field("Date", "Use-by date", "useBy"), product("price")] },
    ],
  },
  "buffet sign": {
    name: "Buffet sign, 2 wide",
    width: 2,
    height: null,
    media: "2 wide, continuous",
    requiresAuth: true,
    tags: { text: { allergens: "Allergens" } },
    rows: [
      { size: 60, wrap: true, items: [productName] },
      { size: 40, wrap: true, items: [field("TextTag", "Allergens", "allergens")] },
    ],
  },
} satisfies Readonly<Record<string, DemoTemplate>>;

export type TemplateName = keyof typeof labelTemplates;

/** The two texts that a template is stored as: its layout, and the settings of its items. */
export function templateDocuments({ width, height, tags, rows }: DemoTemplate) {
  const items = rows.flatMap((row, at) =>
    row.items.map((item, position) => ({
      ...item,
      id: `item${at + 1}-${position + 1}`,
      row: `row${at + 1}`,
    })),
  );
  const layoutRows = rows.map(({ size, align = "Center", wrap = false }, at) => {
    const id = `row${at + 1}`;
    return [id, { order: items.filter(({ row }) => row === id).map((item) => item.id), size, align, wrap }];
  });
  const layout = {
    order: ["section1"],
    sections: { section1: { order: ["column1"], size: 100, padding: { top: 0, bottom: 0 } } },
    columns: {
      column1: { order: layoutRows.map(([id]) => id), size: 100, padding: { left: 0, right: 0 } },
    },
    rows: Object.fromEntries(layoutRows),
    items: Object.fromEntries(items.map(({ id, type, text: words }) => [id, { type, text: words }])),
  };
  return {
    template: JSON.stringify({ size: { width, height }, layout, tags }),
    templateVars: JSON.stringify(Object.fromEntries(items.map(({ id, settings = {} }) => [id, settings]))),
  };
}
