import { useState } from "react";
import { Checkbox, Text } from "../..";
import { RadioButtons } from "../../RadioButtons";
import { SegmentedButtonGroup } from "../../SegmentedButtonGroup";
import { SpecialSelectGroup } from "../../SpecialSelectGroup";
import { Switch } from "../../Switch";
import { Section } from "../Section";

const VIEWS = ["Role", "Name", "Time"];

export const SelectionExample = () => {
  const [view, setView] = useState(0);
  const [isOn, setIsOn] = useState(true);
  const [unit, setUnit] = useState("F");
  return (
    <>
      <Section title="Segmented buttons">
        <SegmentedButtonGroup
          buttons={VIEWS.map((label, index) => ({ label, onPress: () => setView(index) }))}
          activeIndex={view}
        />
        <SegmentedButtonGroup
          buttons={[
            { label: "−", accessibilityLabel: "Less", onPress: () => {} },
            { label: "+", accessibilityLabel: "More", onPress: () => {} },
          ]}
          containerStyle={{ width: 120 }}
        />
      </Section>
      <Section row title="Switch and checkbox">
        <Switch accessibilityLabel="Sounds" value={isOn} onValueChange={setIsOn} />
        <Switch
          accessibilityLabel="Sounds, the other way"
          value={!isOn}
          onValueChange={() => setIsOn(!isOn)}
        />
        <Switch disabled accessibilityLabel="Disabled, on" value onValueChange={setIsOn} />
        <Switch disabled accessibilityLabel="Disabled, off" value={false} onValueChange={setIsOn} />
        <Checkbox label="Sounds" value={isOn} onValueChange={setIsOn} />
        <Checkbox disabled label="Disabled" value onValueChange={setIsOn} />
      </Section>
      <Section title="Radio buttons">
        <RadioButtons
          accessibilityLabel="Unit"
          value={unit}
          onValueChange={setUnit}
          data={[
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
          ]}
        />
      </Section>
      <Section title="Special select">
        <SpecialSelectGroup
          accessibilityLabel="Use of the device"
          title="How is this device used?"
          items={[
            {
              value: "shared",
              label: "Shared device",
              description: "For everybody at the location. People sign in with their PIN.",
              icon: "tablet",
            },
            {
              value: "own",
              label: "My own device",
              description: "You stay signed in.",
              warning: "Keep it locked while you are away.",
              icon: "cellphone",
            },
          ]}
        />
      </Section>
    </>
  );
};
