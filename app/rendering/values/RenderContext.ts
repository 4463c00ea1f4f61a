import { parse, toName, tokenize, TokenType, type Value } from "../../core/expression";
import { createListeners } from "../../platform/listeners";
import { installFdaNetWeightFormula } from "./netWeight";
import { initializePrice, type Price, type PricedLabel } from "./price";

export { tokenize, TokenType } from "../../core/expression";

/** The name of the product that a label is printed for. */
export const PRODUCT_NAME_KEY = "__PRODUCT_NAME";

export interface Variable {
  readonly key: string;
  readonly value: unknown;
}

interface FormulaError {
  readonly type: "FormulaEvaluationError";
  readonly details: { readonly formula: string; readonly message: string };
}

const isFormula = (value: unknown): value is string => typeof value === "string" && value.startsWith("=");

const toValue = (value: unknown): Value | undefined => {
  if (Array.isArray(value)) return value.join(", ");
  const isPlain = typeof value === "string" || typeof value === "number" || typeof value === "boolean";
  return isPlain ? value : undefined;
};

const isVariable = (entry: Variable | readonly [string, unknown]): entry is Variable => "key" in entry;

/**
 * The variables of one print, with which formulas are evaluated, and the labels from which its price is taken. A text
 * that begins with "=" is a formula.
 */
export class RenderContext {
  /** The name that formulas have for what people call `label`. */
  static transformKey(this: void, label: string): string {
    return toName(label);
  }

  /** The names of the variables that a setting refers to. */
  static parseVariables(this: void, value: unknown): readonly string[] {
    if (!isFormula(value)) return [];
    const symbols = tokenize(value.slice(1)).filter(({ type }) => type === TokenType.Symbol);
    return [...new Set(symbols.map((token) => token.value))];
  }

  /** The variables by their names in formulas. */
  readonly parser: { readonly variables: Readonly<Record<string, unknown>> };

  // Screens work with objects that inherit from a context: what changes lies in records that all of them share.
  private readonly variables: Record<string, unknown> = Object.create(null);
  private readonly functions = new Map<string, (values: readonly Value[]) => Value>();
  private readonly errors = new Map<string, FormulaError>();
  private readonly listeners = createListeners<readonly Variable[]>();
  private readonly state: { price?: Price } = {};

  constructor(
    variables: readonly (Variable | readonly [key: string, value: unknown])[] = [],
    readonly labels: readonly PricedLabel[] = [],
    /** All that single labels know, by their ids, where that differs from label to label. */
    readonly ofLabels: ReadonlyMap<string, readonly Variable[]> = new Map(),
  ) {
    this.parser = { variables: this.variables };
    installFdaNetWeightFormula(this);
    this.set(variables.map((entry) => (isVariable(entry) ? entry : { key: entry[0], value: entry[1] })));
  }

  get(key: string): unknown {
    return this.variables[toName(key)];
  }

  set(variables: readonly Variable[]): void {
    const changed = variables.map(({ key, value }) => ({ key: toName(key), value }));
    for (const { key, value } of changed) this.variables[key] = value;
    this.state.price = undefined;
    this.listeners.tell(changed);
  }

  /** The listener gets what was set. Returns what ends the subscription. */
  subscribe(listener: (changed: readonly Variable[]) => void): () => void {
    return this.listeners.add(listener);
  }

  /**
   * The result of a formula, or undefined if it fails. Any other value is returned as it is. `readText` may change how the
   * formula finds variables that people have typed.
   */
  tryEvaluate<T>(value: T, readText = (typed: string): string => typed): T | Value | undefined {
    if (!isFormula(value)) return value;
    const { result, error } = parse(value.slice(1), {
      getVariable: (name) => {
        const found = toValue(this.variables[name]);
        return typeof found === "string" ? readText(found) : found;
      },
      functions: this.functions,
    });
    this.errors.delete(value);
    if (error === null) return result;
    this.errors.set(value, { type: "FormulaEvaluationError", details: { formula: value, message: error } });
    return undefined;
  }

  /** The errors of formulas that failed when they were last evaluated. */
  getErrors(): readonly FormulaError[] {
    return [...this.errors.values()];
  }

  setFunction(name: string, call: (values: readonly Value[]) => Value): void {
    this.functions.set(name.toUpperCase(), call);
  }

  getPrice(): Price | undefined {
    if (this.labels.length === 0) return undefined;
    const { transformKey, parseVariables } = RenderContext;
    return (this.state.price ??= initializePrice({
      labels: this.labels,
      parseVariables,
      transformKey,
      tryEvaluate: (value) => this.tryEvaluate(value),
    }));
  }
}
