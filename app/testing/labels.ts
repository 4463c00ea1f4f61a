import { toGlobalId } from "../core/globalId";
import type { PrintLabel, PrintObject } from "../printing/queue/PrintObject";
import type { TemplateDocument } from "../rendering/document/template";
import { idOf } from "./people";

const documentWith = (type: string): TemplateDocument => ({
  size: { width: 2, height: 1 },
  layout: {
    order: ["section"],
    sections: { section: { order: ["column"], size: 100 } },
    columns: { column: { order: ["row"], size: 100 } },
    rows: { row: { order: ["item"], size: 100 } },
    items: { item: { type } },
  },
});

const withItem = (name: string, type: string, templateVars?: object): PrintLabel => ({
  id: toGlobalId("Label", idOf(name)),
  name,
  template: {
    id: toGlobalId("LabelTemplate", idOf("template")),
    width: 2,
    height: 1,
    data: documentWith(type),
    templateVars,
  },
});

/** A label of two by one inches with its name. */
export const labelNamed = (name: string): PrintLabel => withItem(name, "ProductName");

/** A label with a date `value` seconds after it is printed. */
export const labelWithDate = (name: string, value: number): PrintLabel => ({
  ...withItem(name, "Date", { item: { tag: "expiry" } }),
  templateVars: { fields: { duration: { expiry: { value } } } },
});

export type Items = Readonly<Record<string, { readonly type: string; readonly [setting: string]: unknown }>>;

/** A label that asks for these values, from top to bottom. */
export const labelWith = (items: Items, templateVars?: object): PrintLabel => {
  const { template, ...label } = labelNamed("Salad");
  const { layout, ...data } = documentWith("ProductName");
  const rows = { row: { order: Object.keys(items), size: 100 } };
  // `useScale` only belongs into the layout, so it is left out here.
  const settings = Object.entries(items).map(([id, { useScale: _fromScale, ...rest }]) => [id, rest]);
  return {
    ...label,
    templateVars,
    template: {
      ...template,
      data: { ...data, layout: { ...layout, items, rows } },
      templateVars: Object.fromEntries(settings),
    },
  };
};

/** One copy of each label, for a printer that nobody has to find. */
export const printJobOf = (id: string, printerId: string, ...names: readonly string[]): PrintObject => {
  const printer = { id: printerId, typeIds: {}, interfaces: [], connected: [] };
  const labels = names.map(labelNamed);
  const jobs = labels.map((label) => ({ label, printer }));
  const profiler = { start: new Date(2026, 2, 8, 15, 5).getTime() };
  return { id, numberToPrint: 1, jobs, labels, printer, profiler, location: { location: {} }, log: () => {} };
};
