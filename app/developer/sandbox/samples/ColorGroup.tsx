/*
 * Draws a titled row of colour swatches. Each entry of the given record becomes one swatch, with
 * its key as the label.
 */
import { StyleSheet, View } from "react-native";
import { getForegroundColor, Heading, Text, useAppTheme } from "../../../components";
import { flatten } from "./flatten";

interface ColorProps {
  readonly color: string;
  readonly name: string;
}

/**
 * The label's colour is picked for what is really seen. A transparent colour is first mixed with
 * the theme's background: "#00000080" on "#ffffff" counts as "#7f7f7f".
 */
const Color = ({ color, name }: ColorProps) => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.color, { backgroundColor: color }]}>
      <Text
        variant="caption"
        style={[styles.label, { color: getForegroundColor(flatten(color, colors.background)) }]}
      >
        {name}
      </Text>
    </View>
  );
};

interface ColorGroupProps {
  readonly name: string;
  /**
   * Values need the form "#rrggbb" or "#rrggbbaa", as `flatten` reads the digits by their
   * position.
   */
  readonly colors: Readonly<Record<string, string>>;
}

/** Related colours, each with its name in it. */
export const ColorGroup = ({ name, colors }: ColorGroupProps) => (
  <View>
    <Heading level={2} variant="h5" style={styles.name}>
      {name}
    </Heading>
    <View style={styles.row}>
      {Object.entries(colors).map(([key, color]) => (
        <Color key={key} name={key} color={color} />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  name: { textTransform: "capitalize" },
  row: { flexDirection: "row", flexWrap: "wrap" },
  color: { flexGrow: 1, flexBasis: 74, height: 75, alignItems: "center", justifyContent: "center" },
  label: { maxWidth: "100%", textAlign: "center" },
});
