/*
 * Renders one row per text; each text is also its row's React key, so the texts have to differ,
 * and an empty list shows nothing.
 */
import { StyleSheet, View } from "react-native";
import { Text } from "../../../../components";

interface Props {
  readonly items: readonly string[];
}

/** Texts with bullets. A single text needs none. */
export const BulletedList = ({ items }: Props) =>
  items.length === 1 ? (
    <Text>{items[0]}</Text>
  ) : (
    items.map((item) => (
      <View key={item} style={styles.row}>
        <Text aria-hidden>•</Text>
        <Text style={styles.text}>{item}</Text>
      </View>
    ))
  );

const styles = StyleSheet.create({ row: { flexDirection: "row", gap: 8 }, text: { flex: 1 } });
