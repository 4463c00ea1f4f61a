/*
 * Shows the buttons in their colours, looks and states, and the icon buttons after them. Every
 * handler on the page is the same `press`, which raises one shared counter, and the text beside
 * the states shows it. This makes visible whether a press on a busy or disabled button gets
 * through.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type ButtonType, IconButton, Text, useAppTheme } from "../../../components";
import { SamplePage } from "./SamplePage";
import { Section } from "./Section";

const TYPES: readonly ButtonType[] = ["blue", "green", "red", "black", "gray", "blueLight"];
/**
 * These are the names of boolean props on the button. They are spread as computed keys, so
 * "outlined" becomes `outlined={true}`, and they also serve as titles and labels. A new entry must
 * therefore be a prop that the button knows.
 */
const LOOKS = ["filled", "outlined", "asLink"] as const;

export const ButtonStates = () => {
  const { colors } = useAppTheme();
  // The text that shows the count is a polite live region, so screen readers announce a change
  // without interrupting.
  const [presses, setPresses] = useState(0);
  const press = () => setPresses(presses + 1);
  return (
    <SamplePage>
      {LOOKS.map((look) => (
        <Section key={look} row title={look}>
          {TYPES.map((type) => (
            <Button key={type} type={type} {...{ [look]: true }} onPress={press}>
              {type}
            </Button>
          ))}
        </Section>
      ))}
      <Section title="White, on dark grounds">
        <View style={[styles.dark, { backgroundColor: colors.black2 }]}>
          {LOOKS.map((look) => (
            <Button key={look} type="white" {...{ [look]: true }} onPress={press}>
              {look}
            </Button>
          ))}
        </View>
      </Section>
      <Section row title="States">
        <Button icon="plus" onPress={press}>
          With an icon
        </Button>
        <Button loading onPress={press}>
          Busy
        </Button>
        <Button disabled onPress={press}>
          Disabled
        </Button>
        <Button size="large" onPress={press}>
          Large
        </Button>
        <Text aria-live="polite">{presses} presses</Text>
      </Section>
      <Section row title="Icon buttons">
        <IconButton iconName="pencil" accessibilityLabel="Edit" onPress={press} />
        <IconButton iconName="heart" color={colors.error} accessibilityLabel="Like" onPress={press} />
        <IconButton activated iconName="filter-variant" accessibilityLabel="Filter" onPress={press} />
        <IconButton disabled iconName="pencil" accessibilityLabel="Edit, disabled" />
        <IconButton
          disabled
          disabledTransparency={false}
          iconName="pencil"
          accessibilityLabel="Edit, disabled in full colour"
        />
        <IconButton progress iconName="pencil" accessibilityLabel="Edit, busy" />
      </Section>
    </SamplePage>
  );
};

const styles = StyleSheet.create({
  dark: { flexDirection: "row", flexWrap: "wrap", gap: 12, padding: 12, borderRadius: 8 },
});
