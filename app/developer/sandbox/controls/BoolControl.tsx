/*
 * Draws a switch under a label and passes each new position straight to `onChange`.
 */
import { Switch } from "../../../components/Switch";
import { FormItem } from "./FormItem";
import type { ControlProps } from "./types";

export const BoolControl = ({ label, value, onChange }: ControlProps<boolean>) => (
  <FormItem label={label}>
    <Switch accessibilityLabel={label} value={value} onValueChange={onChange} />
  </FormItem>
);
