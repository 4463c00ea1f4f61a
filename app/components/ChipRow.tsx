import { StyleSheet, View } from "react-native";
import { Chip } from "./Chip";
import { Text } from "./Text";

interface Props<Value> {
  readonly caption?: string;
  readonly options: readonly { readonly value: Value; readonly label: string }[];
  readonly checkIsSelected: (value: Value) => boolean;
  readonly onChange: (value: Value) => void;
}

/** A few choices, all in sight. */
export const ChipRow = <Value,>({ caption, options, checkIsSelected, onChange }: Props<Value>) => (
  <View role="group" aria-label={caption}>
    {caption && (
      <Text variant="subtitle1" style={styles.caption}>
        {caption}
      </Text>
    )}
    <View style={styles.row}>
      {options.map(({ value, label }) => (
        <Chip key={label} selected={checkIsSelected(value)} onPress={() => onChange(value)}>
          {label}
        </Chip>
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  caption: { marginLeft: 16, marginTop: 8 },
  row: { flexDirection: "row", flexWrap: "wrap", paddingHorizontal: 12 },
});
