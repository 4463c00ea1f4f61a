/*
 * Shows a number pad that accepts values up to and including 500, and prints the number last
 * entered.
 */
import { useState } from "react";
import { Text } from "../../components";
import { NumberPad } from "../../components/NumberPad";
import { Section } from "../Section";

export const NumberPadExample = () => {
  // Null means that nothing was entered yet. The text tests for null, so an entered 0 still reads
  // "Entered 0".
  const [value, setValue] = useState<number | null>(null);
  return (
    <Section title="Up to 500">
      <NumberPad
        primaryActionButtonText="Enter"
        validator={(candidate) => candidate <= 500}
        onPrimaryActionButtonPress={setValue}
      />
      <Text aria-live="polite">{value === null ? "Nothing entered" : `Entered ${value}`}</Text>
    </Section>
  );
};
