import { Field } from "./Field";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

/** Nothing is 0, and what is no number is not a number. */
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
