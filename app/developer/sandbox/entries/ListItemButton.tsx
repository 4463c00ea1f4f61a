/*
 * Shows list item buttons in three ways: one button driven by controls, a grid of fixed looks, and
 * a group sample shared with another entry. The grid crosses five looks with five arrangements of
 * label and icons, 25 buttons in all, so the effect of a styling change can be compared on one
 * page.
 */
import { StyleSheet, View } from "react-native";
import { useAppTheme } from "../../../components";
import { ListItemButton } from "../../../items/components/itemParts/ListItemButton";
import { useBoolean, useText } from "../declarations";
import { ListItemButtonGroupSandbox } from "../samples/ListItemButtonGroupSandbox";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * The hooks are called right inside the props. This keeps to React's rules because the whole
 * expression runs on each render; putting one of these calls behind a condition would change the
 * order of hooks.
 */
const ListItemButtonSandbox = () => (
  <SamplePage>
    <ListItemButton
      label={useText("button text", "Button")}
      outlined={useBoolean("outlined", false)}
      disabled={useBoolean("disabled", false)}
      textUppercase={useBoolean("textUppercase", false)}
      leadingIcon="heart"
      trailingIcon="arrow-right"
      color={useAppTheme().colors.blue500}
    />
  </SamplePage>
);

const Variations = () => {
  const { colors } = useAppTheme();
  // Each look becomes one row. The second leaves outlined out, so the button's own default applies
  // there.
  const looks = [
    { outlined: true, color: colors.blue500 },
    { color: colors.blue500 },
    { outlined: true, color: colors.text },
    { outlined: true, color: colors.red500 },
    { outlined: true, color: colors.yellow700 },
  ];
  // The index can serve as the key because the looks never change order. The last button of a row
  // has only an icon, so it carries an accessibilityLabel in place of a visible label.
  return (
    <SamplePage>
      {looks.map((look, index) => (
        <View key={index} style={styles.row}>
          <ListItemButton {...look} label="Button" />
          <ListItemButton {...look} leadingIcon="heart" label="Button" />
          <ListItemButton {...look} label="Button" trailingIcon="arrow-right" />
          <ListItemButton {...look} leadingIcon="heart" label="Button" trailingIcon="arrow-right" />
          <ListItemButton {...look} leadingIcon="check" accessibilityLabel="Check" />
        </View>
      ))}
    </SamplePage>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", gap: 8 },
});

const listItemButton: SandboxEntry = {
  name: "List Item Button",
  components: { ListItemButtonSandbox, Variations, Group: ListItemButtonGroupSandbox },
};

export default listItemButton;
