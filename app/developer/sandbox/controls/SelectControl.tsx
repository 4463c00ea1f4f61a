/*
 * Draws a choice of one as chips, where a press replaces the value.
 */
import type { OptionValue } from "../core/controls";
import { ChipRow } from "./ChipRow";
import type { ChoiceProps } from "./types";

export const SelectControl = ({ value, onChange, ...rest }: ChoiceProps<OptionValue>) => (
  <ChipRow {...rest} checkIsSelected={(option) => option === value} onPress={onChange} />
);
