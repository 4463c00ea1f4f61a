/*
 * Builds the layouts of the standard labels, and the values that go with them, as JSON texts when
 * the module loads. Each layout is one section with one column, and each item has a row of its own
 * in it. The texts depend on each other by name: settings are keyed by item id, their tags name
 * variables, and the values are stored under those variables.
 */
import { UTILITY_LABELS_SIZE } from "../../core/equipment";

// Templates of the labels that every location has, in the form in which all templates are stored.

interface Item {
  readonly type: string;
  readonly text: string;
  readonly first?: false;
  readonly unique?: true;
}

/**
 * `wrap` applies to all rows of the label, and `tags` goes into the document unchanged.
 */
const createTemplate = (items: readonly Item[], wrap: boolean, tags: object): string => {
  // Ids count from 1 and follow the order of the items, and the settings below rely on them. Three
  // items give `item1` to `item3`, with rows of size 33.333333333333 each; a single item gets 100.
  const rows = items.map((item, at) => ({ row: `row${at + 1}`, id: `item${at + 1}`, item }));
  // As many decimal places as in templates from elsewhere.
  const size = Number((100 / items.length).toFixed(12));
  return JSON.stringify({
    size: { width: UTILITY_LABELS_SIZE, height: UTILITY_LABELS_SIZE },
    layout: {
      order: ["section1"],
      sections: { section1: { order: ["column1"], size: 100, padding: { top: 0, bottom: 0 } } },
      columns: {
        column1: { order: rows.map(({ row }) => row), size: 100, padding: { left: 0, right: 0 } },
      },
      rows: Object.fromEntries(
        rows.map(({ row, id }) => [row, { order: [id], size, wrap, align: "center" }]),
      ),
      items: Object.fromEntries(rows.map(({ id, item }) => [id, item])),
    },
    tags,
  });
};

/**
 * Shared by several rows, which is harmless because the items are only written out as JSON.
 */
const text: Item = { type: "TextTag", text: "Text", first: false };
const date: Item = { type: "Date", text: "Duration Date", first: false };

export const triLanguageTemplate = createTemplate([text, text, text], false, {
  text: { textEnglish: "Text (English)", textSpanish: "Text (Spanish)", textFrench: "Text (French)" },
});
/**
 * One variable for each language. The names must match the keys under `text` in the values below,
 * such as `var2` for the Spanish line.
 */
export const triLanguageTemplateVars = JSON.stringify({
  item1: { tag: "var1" },
  item2: { tag: "var2" },
  item3: { tag: "var3" },
});

export const triDurationTemplate = createTemplate(
  [date, date, { type: "Time", text: "Duration Time", first: false }],
  false,
  { duration: { expiration: "Expiration" } },
);
/**
 * All three items name the same variable, so the one duration stored under `var1` serves both
 * dates and the time.
 */
export const triDurationTemplateVars = JSON.stringify({
  item1: { tag: "var1" },
  item2: { tag: "var1" },
  item3: { tag: "var1" },
});

/**
 * The only layout here whose rows wrap. `preparePrintPipeline` also draws it as its first label,
 * so a change here reaches that too.
 */
export const wrappedNameTemplate = createTemplate(
  [{ type: "ProductName", text: "Label Name", unique: true }],
  true,
  {},
);
/**
 * The item has an entry but no tag, so it names no variable.
 */
export const wrappedNameTemplateVars = JSON.stringify({ item1: {} });

// The values for each of these labels.

export const allergyTemplateVars = JSON.stringify({
  fields: { text: { var1: "Allergy Alert", var2: "Alergias de Alert", var3: "Alerte à L'Allergie" } },
});
export const useFirstTemplateVars = JSON.stringify({
  fields: { text: { var1: "Use First", var2: "Use Primero", var3: "Utiliser En Premier" } },
});
export const dateTemplateVars = JSON.stringify({ fields: { duration: { var1: { value: 0, interval: 2 } } } });
export const customTemplateVars = JSON.stringify({ item1: { tag: "var1" } });
