import { isUnitOfMass } from "../../../core/numbers/mass";
import type { DateTime } from "../../../core/time";
import { isInputType, ItemType } from "../../../rendering/document/ItemType";
import type {
  ItemSettings,
  LabelTemplateVars,
  TemplateDocument,
  TemplateItem,
} from "../../../rendering/document/template";
import { getWeightUnit } from "../../../rendering/values/texts";
import type { Label } from "../../printing/PrintRequest";
import type { DurationDateFields } from "./durationDate";

/** Inputs that belong to the print and not to one of its labels. */
export const StaticInputItem = { Quantity: "quantity", Printer: "printer", Product: "product" } as const;
export type StaticInputItem = (typeof StaticInputItem)[keyof typeof StaticInputItem];

/** Begins the ids of inputs that change what a product says about itself. */
export const PRODUCT_VARIABLE_ITEM_PREFIX = "__VARIABLE_";
export const isProductVariable = (id: string): boolean => id.startsWith(PRODUCT_VARIABLE_ITEM_PREFIX);

/** Decimal places of a weight that comes from a scale. */
const DEFAULT_SCALE_PRECISION = 2;

/** What the template says about what may be entered. */
export interface ValidationRule {
  readonly operator: string;
  /** The input, and what it is compared with: a constant or a formula. */
  readonly operands: readonly [inputId: string, expression: unknown];
  readonly message: string;
}

/** By the ids of items, beside the rules. */
type TemplateSettings = Readonly<Record<string, unknown>>;

/** A label of the flow: what people enter is written into it. */
export interface FlowLabel extends Omit<Label, "template" | "templateVars"> {
  readonly template: Omit<Label["template"], "data" | "templateVars"> & {
    readonly data?: TemplateDocument | null;
    readonly templateVars?: TemplateSettings | null;
  };
  readonly templateVars?: LabelTemplateVars | null;
}

export interface ChosenOption {
  readonly id: string;
  readonly value: string;
  readonly name: string;
}

export type InputValue = string | null | DateTime | DurationDateFields | readonly ChosenOption[];
export type ValueOrUpdater = InputValue | ((current: InputValue) => InputValue);

/** One thing that people are asked for. */
export interface AtPrintTimeInput {
  readonly id: string;
  /** Of the labels that get the value. None where it is for the whole print. */
  readonly itemId?: string;
  /** What people read. Formulas know the value by this name too. */
  readonly label: string;
  readonly type: ItemType | StaticInputItem;
  readonly value: InputValue;
  /** Somebody has changed it since it got its first value. */
  readonly isChanged?: boolean;
  readonly validationRules?: readonly ValidationRule[];
  /** Absent when the value can be printed. */
  readonly validationErrors?: readonly string[];
  /** The last of the labels that ask for it. */
  readonly labelId?: string;
  readonly weightScaleConfig?: {
    /** The value comes from the scale where there is one. */
    readonly useScale: boolean;
    readonly precision: number;
    /** In which the label holds the weight. */
    readonly unit: string;
  };
  readonly multiSelectConfig?: {
    readonly optionListId?: string;
    readonly minSelections?: unknown;
    readonly maxSelections?: unknown;
    readonly applyMax?: boolean;
  };
  readonly dateTimeConfig?: { readonly format?: string };
}

export const itemsOf = ({ template }: FlowLabel): TemplateDocument["layout"]["items"] =>
  template.data?.layout.items ?? {};

export const settingsOf = ({ template }: FlowLabel, itemId: string): ItemSettings =>
  (template.templateVars?.[itemId] ?? {}) as ItemSettings;

/** Templates number their items alike, so those of two labels are the same only when they ask for the same. */
export const asksFor = (
  label: FlowLabel,
  { itemId = "", type, label: name }: Pick<AtPrintTimeInput, "itemId" | "type" | "label">,
): boolean => itemsOf(label)[itemId]?.type === type && getCaption(label, itemId) === name;

/** What people read beside the input. */
export const getCaption = (label: FlowLabel, itemId: string): string => {
  const { label: caption } = settingsOf(label, itemId);
  return typeof caption === "string" ? caption : "";
};

/** The items that one label asks for, from top to bottom: those that begin with a value, and those that are empty. */
export function deriveItemOrder(label: FlowLabel): {
  readonly nonEmptyItemOrder: readonly string[];
  readonly emptyItemOrder: readonly string[];
} {
  const layout = label.template.data?.layout;
  if (!layout) return { nonEmptyItemOrder: [], emptyItemOrder: [] };
  const ids = layout.order
    .flatMap((id) => layout.sections[id]?.order ?? [])
    .flatMap((id) => layout.columns[id]?.order ?? [])
    .flatMap((id) => layout.rows[id]?.order ?? []);
  const weights = new Set<unknown>();
  const asked = ids.filter((id) => {
    const type = layout.items[id]?.type;
    if (!isInputType(type)) return false;
    if (type !== ItemType.WeightInput) return true;
    // Weights of one name are one weight.
    const name = settingsOf(label, id).label;
    const isNew = !weights.has(name);
    weights.add(name);
    return isNew;
  });
  const hasValue = (id: string) => {
    const type = layout.items[id]?.type;
    return type === ItemType.DateTimeInput || type === ItemType.DurationDate;
  };
  return {
    nonEmptyItemOrder: asked.filter(hasValue),
    emptyItemOrder: asked.filter((id) => !hasValue(id)),
  };
}

/** What the kinds need to know beside their value. */
export function getPropertiesFromTemplateVars(
  type: AtPrintTimeInput["type"],
  settings: ItemSettings,
  { useScale = false }: Partial<TemplateItem> = {},
): Pick<AtPrintTimeInput, "weightScaleConfig" | "multiSelectConfig" | "dateTimeConfig"> {
  if (type === ItemType.WeightInput || type === ItemType.NetWeightInput) {
    const precision = Number(settings.precision ?? DEFAULT_SCALE_PRECISION);
    const unit = getWeightUnit(settings);
    return { weightScaleConfig: { useScale: useScale && isUnitOfMass(unit.toLowerCase()), precision, unit } };
  }
  if (type === ItemType.MultiSelectInput) {
    const { optionListId, minSelections, maxSelections, applyMax } = settings;
    return {
      multiSelectConfig: {
        optionListId: typeof optionListId === "string" ? optionListId : undefined,
        minSelections,
        maxSelections,
        applyMax: applyMax === true,
      },
    };
  }
  if (type === ItemType.DateTimeInput)
    return { dateTimeConfig: { format: typeof settings.format === "string" ? settings.format : undefined } };
  return {};
}
