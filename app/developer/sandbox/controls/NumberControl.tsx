import { Field } from "./Field";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

/** Gives 0 for an empty text, and NaN for one such as "1.2.3". */
const read = (text: string): number => Number(text.replaceAll(/[^\d.]/g, ""));

export const NumberControl = ({ label, value, onChange }: ControlProps<number>) => (
  <FormItem label={label}>
    <Field
      aria-label={label}
      keyboardType="decimal-pad"
      value={String(value)}
      onChangeText={(text) => onChange(read(text))}
    />
  </FormItem>
);
