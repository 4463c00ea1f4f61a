import { useMemo } from "react";
import { type ColorOption, ControlType, type Option } from "./core/controls";
import { useControl } from "./core/useControl";

// Hooks by which a component declares what can be changed of it. They give the present values. Like all hooks, they
// have to run in the same order at each drawing.

export type { ColorOption, Option };

export const useText = (label: string, value: string): string =>
  useControl({ type: ControlType.Text, label, value });

export const useNumber = (label: string, value: number): number =>
  useControl({ type: ControlType.Number, label, value });

export const useBoolean = (label: string, value: boolean): boolean =>
  useControl({ type: ControlType.Boolean, label, value });

/** An option can be a plain value, which then is its own label. */
export const useSelect = <Value extends string | number>(
  label: string,
  value: Value,
  options: readonly (Value | Option<Value>)[],
): Value =>
  useControl({
    type: ControlType.Select,
    label,
    value,
    options: options.map((option) =>
      typeof option === "object" ? option : { label: String(option), value: option },
    ),
  });

export const useColor = <Value extends string>(
  label: string,
  value: Value,
  options: readonly ColorOption<Value>[],
): Value => useControl({ type: ControlType.Color, label, value, options });

/** Typed as JSON. Anything but an object, such as a number, gives an empty object. */
export const useObject = (label: string, value: string): object => {
  const text = useControl({ type: ControlType.Object, label, value });
  return useMemo(() => {
    const content: unknown = JSON.parse(text);
    return typeof content === "object" && content !== null ? content : {};
  }, [text]);
};
