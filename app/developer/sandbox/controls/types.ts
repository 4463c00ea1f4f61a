/*
 * Describes the props of the widgets: a value comes in, and its replacement goes out through
 * `onChange`. Choices and colours add their options.
 */
import type { ColorOption, Option, OptionValue } from "../core/controls";

export interface ControlProps<Value> {
  readonly label: string;
  readonly value: Value;
  readonly onChange: (value: Value) => void;
}

export interface ChoiceProps<Value> extends ControlProps<Value> {
  readonly options: readonly Option<OptionValue>[];
}

export interface ColorProps extends ControlProps<string> {
  readonly options: readonly ColorOption[];
}
