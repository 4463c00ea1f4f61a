/*
 * Shows the number pad twice: once with only its required action, and once with a validator and a
 * text that reports the number entered.
 */
import { useState } from "react";
import { View } from "react-native";
import { Text } from "../../../components";
import { NumberPad } from "../../../components/NumberPad";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const NumberPadSandbox = () => (
  <SamplePage>
    <View style={{ alignItems: "center" }}>
      <NumberPad primaryActionButtonText="Print" onPrimaryActionButtonPress={() => {}} />
    </View>
  </SamplePage>
);

const States = () => {
  // Null means that nothing has been entered yet. The text tests for null itself, so a 0 is
  // reported as Entered 0.
  const [value, setValue] = useState<number | null>(null);
  // The validator accepts 500 and turns down 501.
  return (
    <SamplePage>
      <Section title="Up to 500">
        <NumberPad
          primaryActionButtonText="Enter"
          validator={(candidate) => candidate <= 500}
          onPrimaryActionButtonPress={setValue}
        />
        <Text aria-live="polite">{value === null ? "Nothing entered" : `Entered ${value}`}</Text>
      </Section>
    </SamplePage>
  );
};

const numberPad: SandboxEntry = { name: "NumberPad", components: { NumberPadSandbox, States } };

export default numberPad;
