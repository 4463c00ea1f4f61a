import type { DateTime } from "../../core/time";
import { ItemType } from "../../rendering/document/ItemType";
import type {
  Column,
  ItemSettings,
  Row,
  Section,
  TemplateDocument,
  TemplateItem,
} from "../../rendering/document/template";
import { formatLabelDate } from "../../rendering/fonts/inLabelLanguage";

/** A template that is made on the device. The steps keep all its other fields. */
export interface BuiltTemplate {
  readonly data: TemplateDocument;
  readonly templateVars?: Readonly<Record<string, ItemSettings>>;
  readonly requiresAuth?: boolean;
}

/** Gives a changed copy of a template. */
export type Step = <Template extends BuiltTemplate>(template: Template) => Template;

/** Applies steps to a template, one after another. */
export const build = (template: BuiltTemplate, steps: readonly Step[]): BuiltTemplate =>
  steps.reduce((result, step) => step(result), template);

/** Makes a template. The given document replaces parts of an empty one. */
export const createTemplate = (
  size: Partial<TemplateDocument["size"]> = {},
  document: Partial<TemplateDocument> = {},
): BuiltTemplate => ({
  data: {
    size: { width: 1, height: 1, ...size },
    layout: { order: [], sections: {}, columns: {}, rows: {}, items: {} },
    ...document,
  },
});

type Layout = TemplateDocument["layout"];
type Kind = "sections" | "columns" | "rows" | "items";

const changeLayout =
  (change: (layout: Layout) => Layout): Step =>
  (template) => ({ ...template, data: { ...template.data, layout: change(template.data.layout) } });

const put =
  <K extends Kind>(kind: K, id: string, element: Partial<Layout[K][string]>) =>
  (layout: Layout): Layout => ({
    ...layout,
    [kind]: { ...layout[kind], [id]: { ...layout[kind][id], ...element } },
  });

/** Adds an element behind the others in its parent. */
const addTo = (parentKind: Exclude<Kind, "items">, parentId: string, id: string) => (layout: Layout) => {
  const parent = layout[parentKind][parentId];
  if (!parent) throw new Error(`A template has no ${parentId} among its ${parentKind}`);
  return put(parentKind, parentId, { order: [...(parent.order ?? []), id] })(layout);
};

const EMPTY = { order: [], size: 100 };

export const addSection = (id: string, options: Partial<Section> = {}): Step =>
  changeLayout((layout) => ({
    ...put("sections", id, { ...EMPTY, padding: { top: 0, bottom: 0 }, ...options })(layout),
    order: [...(layout.order ?? []), id],
  }));
export const addColumn = (id: string, sectionId: string, options: Partial<Column> = {}): Step =>
  changeLayout((layout) =>
    put("columns", id, { ...EMPTY, padding: { left: 0, right: 0 }, ...options })(
      addTo("sections", sectionId, id)(layout),
    ),
  );
export const addRow = (id: string, columnId: string, options: Partial<Row> = {}): Step =>
  changeLayout((layout) =>
    put("rows", id, { ...EMPTY, wrap: false, align: "center", ...options })(
      addTo("columns", columnId, id)(layout),
    ),
  );
/** Adds an item, which stays empty until `addVar` gives it a variable. */
export const addItem = (id: string, rowId: string): Step =>
  changeLayout((layout) =>
    put("items", id, { type: ItemType.Text, text: "This item has no value yet", first: false })(
      addTo("rows", rowId, id)(layout),
    ),
  );

export const updateRow = (id: string, changes: Partial<Row>): Step => changeLayout(put("rows", id, changes));

/** Gives items something to print. */
type Variable = (itemIds: readonly string[]) => Step;

export const addVar = (variable: Variable, itemIds: readonly string[]): Step => variable(itemIds);

/** Ignores items that the template doesn't have. Settings for them do no harm. */
const bind =
  (itemIds: readonly string[], item: TemplateItem, settings: ItemSettings): Step =>
  (template) => {
    const { layout } = template.data;
    const present = itemIds.filter((id) => id in layout.items);
    const items = { ...layout.items, ...Object.fromEntries(present.map((id) => [id, item])) };
    return {
      ...template,
      data: { ...template.data, layout: { ...layout, items } },
      templateVars: { ...template.templateVars, ...Object.fromEntries(itemIds.map((id) => [id, settings])) },
    };
  };

export const textConst =
  (text: string): Variable =>
  (itemIds) =>
  (template) => {
    const bound = bind(itemIds, { type: ItemType.Text, text, first: false }, { input: text })(template);
    const tags = { ...bound.data.tags, text: Object.fromEntries(itemIds.map((id) => [id, text])) };
    return { ...bound, data: { ...bound.data, tags } };
  };

export const dateConst = (date: DateTime, pattern: string): Variable =>
  textConst(formatLabelDate(date, pattern));

/** The name of whoever prints the label, who therefore has to sign in. */
export const employeeVar = (): Variable => (itemIds) => (template) => ({
  ...bind(itemIds, { type: ItemType.Employee, text: "Employee", first: false }, {})(template),
  requiresAuth: true,
});
