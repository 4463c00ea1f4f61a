/*
 * Draws a labelled text field that reports its text at each change.
 */
import { Field } from "./Field";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

export const TextControl = ({ label, value, onChange }: ControlProps<string>) => (
  <FormItem label={label}>
    <Field aria-label={label} value={value} onChangeText={onChange} />
  </FormItem>
);
