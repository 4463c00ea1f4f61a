/*
 * Draws a choice of several as chips; a press gives a new list, without each entry equal to the
 * option or with it added last.
 */
import type { OptionValue } from "../core/controls";
import { ChipRow } from "./ChipRow";
import type { ChoiceProps } from "./types";

export const MultiSelectControl = ({ value, onChange, ...rest }: ChoiceProps<readonly OptionValue[]>) => (
  <ChipRow
    {...rest}
    checkIsSelected={(option) => value.includes(option)}
    onPress={(option) =>
      onChange(value.includes(option) ? value.filter((other) => other !== option) : [...value, option])
    }
  />
);
