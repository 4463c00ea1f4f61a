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

/** Inputs of the whole print, not of one label. */
export const StaticInputItem = { Quantity: "quantity", Printer: "printer", Product: "product" } as const;
export type StaticInputItem = (typeof StaticInputItem)[keyof typeof StaticInputItem];

/** The beginning of the ids of inputs for a product's variables. */
export const PRODUCT_VARIABLE_ITEM_PREFIX = "__VARIABLE_";
export const isProductVariable = (id: string): boolean => id.startsWith(PRODUCT_VARIABLE_ITEM_PREFIX);

/** Decimal places of a weight from the scale. */
const DEFAULT_SCALE_PRECISION = 2;

/** A limit in the template on what people may enter. */
export interface ValidationRule {
  readonly operator: string;
  /** The input's id, and a constant or formula with which its value is compared. */
  readonly operands: readonly [inputId: string, expression: unknown];
  readonly message: string;
}

/** The settings of items by their ids. The rules are in here too. */
type TemplateSettings = Readonly<Record<string, unknown>>;

/** A label in the flow. What people enter is written into its settings. */
export interface FlowLabel extends Omit<Label, "template" | "templateVars"> {
  readonly template: Omit<Label["template"], "data" | "templateVars"> & {
    readonly data?: TemplateDocument | null;
    readonly templateVars?: TemplateSettings | null;
  };
  readonly templateVars?: LabelTemplateVars | null;
  /** It came with a product, and isn't among the labels for which people choose one. */
  readonly keepsProduct?: boolean;
}

export interface ChosenOption {
  readonly id: string;
  readonly value: string;
  readonly name: string;
}

export type InputValue = string | null | DateTime | DurationDateFields | readonly ChosenOption[];
export type ValueOrUpdater = InputValue | ((current: InputValue) => InputValue);

/** One of the things that people are asked for. */
export interface AtPrintTimeInput {
  readonly id: string;
  /** The item that gets the value in each label. Missing for inputs of the whole print. */
  readonly itemId?: string;
  /** The input's name, both for people and in formulas. */
  readonly label: string;
  readonly type: ItemType | StaticInputItem;
  readonly value: InputValue;
  /** Somebody has changed the first value. */
  readonly isChanged?: boolean;
  /** Missing when the value can be printed. */
  readonly validationErrors?: readonly string[];
  /** The id of the last label that asks for it. */
  readonly labelId?: string;
  readonly weightScaleConfig?: {
    /** The value comes from the scale, if there is one. */
    readonly useScale: boolean;
    readonly precision: number;
    /** The unit of the weight on the label. */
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

/** The limits that a label's template sets on an input. */
export const rulesOf = ({ template }: FlowLabel, inputId: string): readonly ValidationRule[] =>
  ((template.templateVars?.validationRules ?? []) as readonly ValidationRule[]).filter(
    ({ operands }) => operands[0] === inputId,
  );

/**
 * Whether a label has this input. The id alone doesn't tell, since templates all number their items in the same way.
 */
export const asksFor = (
  label: FlowLabel,
  { itemId = "", type, label: name }: Pick<AtPrintTimeInput, "itemId" | "type" | "label">,
): boolean => itemsOf(label)[itemId]?.type === type && getCaption(label, itemId) === name;

/** The name of an input for people. */
export const getCaption = (label: FlowLabel, itemId: string): string => {
  const { label: caption } = settingsOf(label, itemId);
  return typeof caption === "string" ? caption : "";
};

/** The items that a label asks for, from top to bottom: those with a value, and the empty ones. */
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
    // Weights of the same name are asked for once.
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

/** Additional settings that some kinds of inputs need. */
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
