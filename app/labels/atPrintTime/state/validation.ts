/*
 * Checks what people have entered for a print and stores the messages on the inputs themselves.
 * Each input in the state passes the fixed checks for product, multiple choice and numbers, and
 * then the rules that the labels' templates set for it. Rules are evaluated label by label,
 * because the unit of a weight and the variables behind a limit can differ between labels. The
 * result is a new state, and the one passed in stays as it was.
 */
import { tidy } from "../../../core/expression";
import { explainUnclear, isCount, parseNumber, toPlainNumber } from "../../../core/numbers/numberText";
import { t } from "../../../core/translator";
import { ItemType } from "../../../rendering/document/ItemType";
import type { RenderContext } from "../../../rendering/values/RenderContext";
import type { AtPrintTimeState } from "./AtPrintTimeState";
import { asksFor, type AtPrintTimeInput, rulesOf, StaticInputItem, type ValidationRule } from "./inputs";
import { createLabelContext, getItemValue } from "./renderContext";

const validateProduct = ({ type, value }: AtPrintTimeInput): readonly string[] =>
  type === StaticInputItem.Product && !value ? [t("Please select a product")] : [];

function validateMultiSelect({ type, value, multiSelectConfig }: AtPrintTimeInput): readonly string[] {
  if (type !== ItemType.MultiSelectInput) return [];
  // Without a minimum this is NaN, and since no length is less than NaN, no message appears.
  const least = Number(multiSelectConfig?.minSelections);
  return (value as readonly unknown[]).length < least ? [t("Please select at least 1 item")] : [];
}

/**
 * Types whose text must be readable as a number. Rules also compare these as converted values, and
 * all other types as stored. Quantity is not among them: it has its own check for whole numbers.
 */
const NUMBERS: readonly AtPrintTimeInput["type"][] = [
  ItemType.NumberInput,
  ItemType.WeightInput,
  ItemType.NetWeightInput,
];

function validateNumber({ type, value }: AtPrintTimeInput): readonly string[] {
  const text = typeof value === "string" ? value : "";
  if (type === StaticInputItem.Quantity && !isCount(text)) return [t("Whole numbers only")];
  // Null means that the text can't be read. Formulas get an empty string in that case, so this
  // message is what tells people about it.
  return NUMBERS.includes(type) && toPlainNumber(text) === null ? [explainUnclear(text)] : [];
}

/** A limit may be a formula, to whose result binary fractions add something far behind the point. */
const subtract = (value: unknown, other: unknown): number => tidy(parseNumber(value) - parseNumber(other));

/** The operators of rules. A rule with an unknown one, from a newer version, counts as fulfilled. */
const COMPARISONS: Readonly<Record<string, (value: unknown, other: unknown) => boolean>> = {
  "<": (value, other) => subtract(value, other) < 0,
  "<=": (value, other) => subtract(value, other) <= 0,
  ">": (value, other) => subtract(value, other) > 0,
  ">=": (value, other) => subtract(value, other) >= 0,
  "==": (value, other) => value === other,
  "!=": (value, other) => value !== other,
};

/**
 * Only the second operand is evaluated, as the limit. The value to compare comes from the caller,
 * already in the label's unit.
 */
const holds = ({ operator, operands }: ValidationRule, value: unknown, context: RenderContext): boolean =>
  COMPARISONS[operator]?.(value, context.tryEvaluate(operands[1])) ?? true;

/** Adds error messages to all inputs that can't be printed as they are. */
export function validateInputs(state: AtPrintTimeState): AtPrintTimeState {
  const validateRules = (input: AtPrintTimeInput): readonly string[] => {
    const { id, itemId = id, labelId, type } = input;
    const broken = state.labels.flatMap((label) => {
      // An input without a label id is held against the rules of every label, one with a label id
      // only against those of labels that ask for it.
      const rules = !labelId || asksFor(label, input) ? rulesOf(label, itemId) : [];
      if (rules.length === 0) return [];
      // A weight is limited in the unit in which the label states it.
      const value = NUMBERS.includes(type) ? getItemValue(input, label, itemId) : input.value;
      // Built from the whole state, so a limit can name other inputs. Labels without rules have
      // returned before this.
      const context = createLabelContext(state, label.id);
      return rules.filter((rule) => !holds(rule, value, context)).map(({ message }) => message);
    });
    // Several labels may break the same rule, and its message should appear once.
    return [...new Set(broken)];
  };
  // An unreadable number skips the rules: they would compare an empty string and add a misleading
  // second message.
  const validateInput = (input: AtPrintTimeInput): AtPrintTimeInput => {
    const unclear = validateNumber(input);
    const errors = [
      ...validateProduct(input),
      ...validateMultiSelect(input),
      ...(unclear.length > 0 ? unclear : validateRules(input)),
    ];
    // An input that had no errors and gets none stays the same object. One whose errors are gone
    // must be copied, to clear them.
    if (errors.length === 0 && !input.validationErrors) return input;
    return { ...input, validationErrors: errors.length > 0 ? errors : undefined };
  };
  const inputs = Object.fromEntries(
    Object.entries(state.inputs).map(([id, input]) => [id, validateInput(input)]),
  );
  return { ...state, inputs };
}
