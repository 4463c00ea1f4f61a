/*
 * Draws a chip for each value and keeps the chosen ones in its own state, which is lost on
 * unmounting.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Chip } from "../../../components/Chip";

/** Chooses any number of values, and keeps them in the order in which they were chosen. */
export const ChipPicker = ({ values }: { readonly values: readonly string[] }) => {
  // Pressing 3, 1 and 3 again gives ["3"], ["3", "1"] and then ["1"].
  const [chosen, setChosen] = useState<readonly string[]>([]);
  return (
    <View style={styles.row}>
      {values.map((value) => {
        // Values are compared as strings and also serve as keys, so they must be distinct.
        const isChosen = chosen.includes(value);
        return (
          <Chip
            key={value}
            allowPressWhenSelected
            selected={isChosen}
            onPress={() =>
              setChosen(isChosen ? chosen.filter((other) => other !== value) : [...chosen, value])
            }
          >
            {value}
          </Chip>
        );
      })}
    </View>
  );
};

const styles = StyleSheet.create({ row: { flexDirection: "row", flexWrap: "wrap", rowGap: 4 } });
