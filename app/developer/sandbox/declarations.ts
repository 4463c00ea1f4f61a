// What can be changed of a component while it is shown. It says so each time it is drawn, always in the same order, and gets
// the present values.

export interface Option<Value> {
  readonly label: string;
  readonly value: Value;
}

export interface ColorOption<Value extends string = string> extends Option<Value> {
  /** Drawn in place of the value. */
  readonly displayColor?: string;
}

export const useText = (_label: string, initial: string): string => initial;

export const useNumber = (_label: string, initial: number): number => initial;

export const useBoolean = (_label: string, initial: boolean): boolean => initial;

export const useSelect = <Value extends string | number>(
  _label: string,
  initial: Value,
  _options: readonly (Value | Option<Value>)[],
): Value => initial;

export const useColor = <Value extends string>(
  _label: string,
  initial: Value,
  _options: readonly ColorOption<Value>[],
): Value => initial;

/** Typed as JSON, given as what it says. */
export const useObject = (_label: string, initial: string): object => JSON.parse(initial) as object;
