/*
 * Shows one set of menu options opened in several ways: beside a button, as a bottom sheet and
 * from the bottom of the page. All four buttons share the same options, whose handlers write to
 * one piece of state, so a choice made in any of the menus appears in the same text.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { MenuButton, type MenuOption } from "../../../components/Menu";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const States = () => {
  const [chosen, setChosen] = useState("nothing");
  // Assign is disabled and has no handler, so the text never names it. The other handlers only
  // call the setter and read no state.
  const options: readonly MenuOption[] = [
    { text: "Edit", iconName: "pencil", onPress: () => setChosen("Edit") },
    { text: "Print", iconName: "printer", trailingDivider: true, onPress: () => setChosen("Print") },
    { text: "Assign", iconName: "account-plus-outline", disabled: true },
    { text: "Remove", iconName: "trash-can", onPress: () => setChosen("Remove") },
  ];
  return (
    <SamplePage>
      <Section title="Beside its button">
        <View style={styles.row}>
          <MenuButton options={options} />
          <Text aria-live="polite">Chosen: {chosen}</Text>
          <MenuButton options={options} iconName="cog" accessibilityLabel="Settings" />
        </View>
      </Section>
      <Section row title="As a sheet">
        <MenuButton type="BOTTOM_SHEET" options={options} accessibilityLabel="Open sheet" />
      </Section>
      <View style={styles.end}>
        <MenuButton options={options} accessibilityLabel="At the bottom" />
      </View>
    </SamplePage>
  );
};

/**
 * The automatic top margin takes up the height left over in the page, which pushes the last button
 * to the bottom edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  end: { marginTop: "auto", alignItems: "flex-end" },
});

const menu: SandboxEntry = { name: "Menu", components: { States } };

export default menu;
