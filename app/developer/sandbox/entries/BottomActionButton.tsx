/*
 * Shows the bottom action button, once with controls for its words, colour and state, and once in
 * each listed colour, disabled and saving.
 */
import { StyleSheet, View } from "react-native";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { useBoolean, useSelect, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * Serves as the options of the control and as the rows of the set. The literal values keep the
 * chosen colour a union of four, not a plain string.
 */
const COLORS = [
  { label: "Blue", value: "blue" },
  { label: "Green", value: "green" },
  { label: "Red", value: "red" },
  { label: "Black", value: "black" },
] as const;

const BottomActionButtonSandbox = () => {
  const buttonText = useText("Button Text", "Click Me");
  const color = useSelect("Color", "blue", COLORS);
  const disabled = useBoolean("Disabled", false);
  return (
    <View style={styles.page}>
      <BottomActionButton buttonText={buttonText} color={color} disabled={disabled} />
    </View>
  );
};

/**
 * The saving button gets both flags, since it is meant to be shown busy and closed to presses
 * together.
 */
const States = () => (
  <SamplePage>
    {COLORS.map(({ label, value }) => (
      <BottomActionButton key={value} color={value} buttonText={label} />
    ))}
    <BottomActionButton disabled buttonText="Disabled" />
    <BottomActionButton disabled loading buttonText="Saving" />
  </SamplePage>
);

/**
 * Pushes the single button to the lower edge of the page.
 */
const styles = StyleSheet.create({ page: { flex: 1, justifyContent: "flex-end" } });

const bottomActionButton: SandboxEntry = {
  name: "Bottom Action Button",
  components: { "Bottom Action Button Sandbox": BottomActionButtonSandbox, States },
};

export default bottomActionButton;
