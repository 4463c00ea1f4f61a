export const ControlType = {
  Boolean: "boolean",
  Color: "color",
  Divider: "divider",
  Info: "info",
  Label: "label",
  MultiSelect: "multiSelect",
  Number: "number",
  Object: "object",
  Select: "select",
  Text: "text",
} as const;
export type ControlType = (typeof ControlType)[keyof typeof ControlType];

export interface Option<Value> {
  readonly label: string;
  readonly value: Value;
}

export interface ColorOption<Value extends string = string> extends Option<Value> {
  /** Shown in place of the value. */
  readonly displayColor?: string;
}

export type OptionValue = string | number;

export interface Control<Value = unknown> {
  /** The position among the component's declarations, since two controls may have the same label. */
  readonly id: number;
  readonly type: ControlType;
  readonly label: string;
  readonly value: Value;
  readonly options?: readonly (Option<OptionValue> | ColorOption)[];
}
