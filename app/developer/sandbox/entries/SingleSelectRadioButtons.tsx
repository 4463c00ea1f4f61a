/*
 * Shows radio buttons of which one can be chosen, as a short plain group and as a list with a
 * header. The chosen value is held by the sample and comes back through onValueChange, so the
 * components only display what they are given. Next to the adjustable sample stands a page of
 * fixed ones.
 */
import { useState } from "react";
import { View } from "react-native";
import { Text } from "../../../components";
import { RadioButtons, type RadioOption, SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { useBoolean, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import { SelectOptions } from "../samples/SelectOptions";
import { SHELVES } from "../samples/shelves";
import type { SandboxEntry } from "../types";

const OPTIONS = [
  { value: "first", label: "First" },
  { value: "second", label: "Second" },
  { value: "third", label: "Third" },
];

/**
 * The disabled setting is copied onto each option at rendering, so it applies to the whole list at
 * once and leaves OPTIONS unchanged. The header doubles as the accessibility label, so the two
 * cannot drift apart.
 */
const SingleSelectRadioButtonsSandbox = () => {
  const header = useText("Header", "Options");
  const disabled = useBoolean("Disabled", false);
  const [value, setValue] = useState("first");
  return (
    <SingleSelectRadioButtons
      accessibilityLabel={header}
      header={header}
      data={OPTIONS.map((option) => ({ ...option, disabled }))}
      value={value}
      onValueChange={setValue}
    />
  );
};

/**
 * The options differ on purpose: one has details, one is bare, one brings an icon, a background
 * and its own content, and one is disabled.
 */
const UNITS: readonly RadioOption<string>[] = [
  { value: "F", label: "Fahrenheit", details: "Used in the United States" },
  { value: "C", label: "Celsius" },
  {
    value: "K",
    label: "Kelvin",
    icon: "flask-outline",
    selectedBackgroundColor: "#02367E",
    component: <Text>Only for the laboratory.</Text>,
  },
  { value: "R", label: "Rankine", disabled: true, icon: "lock" },
];

/**
 * The two groups keep separate choices. The shelves sit in a box 280 high, so that a long list has
 * to scroll to bring the chosen shelf into sight.
 */
const States = () => {
  const [unit, setUnit] = useState("F");
  const [shelf, setShelf] = useState("2");
  return (
    <SamplePage>
      <Section title="A few">
        <RadioButtons accessibilityLabel="Unit" data={UNITS} value={unit} onValueChange={setUnit} />
      </Section>
      <Section title="Many, of which the chosen one is in sight">
        <View style={{ height: 280 }}>
          <SingleSelectRadioButtons
            accessibilityLabel="Shelf"
            header="Shelf"
            data={SHELVES}
            value={shelf}
            onValueChange={setShelf}
          />
        </View>
      </Section>
    </SamplePage>
  );
};

const singleSelectRadioButtons: SandboxEntry = {
  name: "SingleSelectRadioButtons",
  components: { SingleSelectRadioButtonsSandbox, SelectOptions, States },
};

export default singleSelectRadioButtons;
