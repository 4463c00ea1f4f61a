/*
 * Shows the controls for choosing among values, with their disabled, styled and long-list
 * variants. The page holds the state of the controls that react: a press calls a setter, and the
 * new value comes back to the control as a prop. Controls that share a state move together, as the
 * switches and the checkbox do with `isOn`. The special select is given neither a value nor a
 * handler, so no choice made there reaches this page.
 */
import { useState } from "react";
import { View } from "react-native";
import { Checkbox, Text } from "../../components";
import { BottomActionButton } from "../../components/BottomActionButton";
import { MultiSelect, defaultIconExtractor } from "../../components/MultiSelect";
import { RadioButtons, SingleSelectRadioButtons } from "../../components/RadioButtons";
import { SegmentedButtonGroup } from "../../components/SegmentedButtonGroup";
import { SpecialSelectGroup } from "../../components/SpecialSelectGroup";
import { Switch } from "../../components/Switch";
import { Section } from "../Section";

/**
 * The position in this list is what `view` stores, so reordering the labels changes which one is
 * active at the start.
 */
const VIEWS = ["Role", "Name", "Time"];
/**
 * Values count from 0 and labels from 1, so value "2" is "Shelf 3". Every third shelf from the
 * first has details, "Shelf 3" is disabled and "Shelf 4" has a bold title, which puts plain and
 * special rows side by side. Without `as const` the icon would widen to string and no longer be a
 * literal name.
 */
const SHELVES = Array.from({ length: 40 }, (_, index) => ({
  value: String(index),
  label: `Shelf ${index + 1}`,
  details: index % 3 === 0 ? "Cold" : undefined,
  isDisabled: index === 2,
  icon: "thermometer" as const,
  itemStyles: index === 3 ? { title: { fontWeight: "700" } } : undefined,
}));

export const SelectionExample = () => {
  // An index into VIEWS, 0 being "Role". The group with minus and plus gets no activeIndex, since
  // its buttons are actions and not a choice.
  const [view, setView] = useState(0);
  // The second switch shows the opposite of this value. Its handler therefore flips `isOn` itself:
  // passing `setIsOn` directly would store the switch's own new value, which is the one `isOn`
  // already has.
  const [isOn, setIsOn] = useState(true);
  const [unit, setUnit] = useState("F");
  // Starts on "Shelf 3", the disabled row, so the list shows a choice that is selected and
  // disabled at once.
  const [shelf, setShelf] = useState("2");
  // Holds values and not labels: "1" and "4" are "Shelf 2" and "Shelf 5". It is separate from
  // `shelf`, although both lists draw the same SHELVES.
  const [shelves, setShelves] = useState<readonly string[]>(["1", "4"]);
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
      <Section title="Long lists, and the button that ends them">
        <View style={{ height: 280 }}>
          <SingleSelectRadioButtons
            accessibilityLabel="Shelf"
            header="Shelf"
            data={SHELVES}
            value={shelf}
            onValueChange={setShelf}
          />
        </View>
        <View style={{ height: 280 }}>
          <MultiSelect
            data={SHELVES}
            idExtractor={({ value }) => value}
            labelExtractor={({ label }) => label}
            descriptionExtractor={({ details }) => details}
            iconExtractor={defaultIconExtractor}
            selected={shelves}
            onChange={setShelves}
          />
        </View>
        {(["blue", "green", "red", "black"] as const).map((color) => (
          <BottomActionButton key={color} color={color} buttonText={`Save in ${color}`} />
        ))}
        <BottomActionButton disabled loading buttonText="Saving" />
      </Section>
      <Section title="Special select">
        <SpecialSelectGroup
          accessibilityLabel="Use of the device"
          title="How is this device used?"
          items={[
            {
              value: "shared",
              label: "Shared device",
              description: "For everybody at the location. People log in with their PIN.",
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
