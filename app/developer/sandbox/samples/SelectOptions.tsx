/*
 * Shows radio buttons of which some bring a chip picker along as their `component`.
 */
import { useState } from "react";
import { type RadioOption, SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { ChipPicker } from "./ChipPicker";

const WEEKDAYS = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"];
/**
 * The days "1" to "31", as strings because the picker takes strings.
 */
const DAYS = Array.from({ length: 31 }, (_, index) => String(index + 1));

/**
 * Built once at module level. The chosen chips live inside each picker, so they aren't part of
 * `value`.
 */
const OPTIONS: readonly RadioOption<string>[] = [
  { value: "daily", label: "Daily" },
  { value: "weekly", label: "Weekly", component: <ChipPicker values={WEEKDAYS} /> },
  { value: "monthly", label: "Monthly", component: <ChipPicker values={DAYS} /> },
  { value: "custom", label: "Custom" },
];

/** Options, some of which ask for more once they are chosen. */
export const SelectOptions = () => {
  // Null means that nothing is chosen yet.
  const [value, setValue] = useState<string | null>(null);
  return (
    <SingleSelectRadioButtons
      accessibilityLabel="Options"
      header="Options"
      data={OPTIONS}
      value={value}
      onValueChange={setValue}
    />
  );
};
