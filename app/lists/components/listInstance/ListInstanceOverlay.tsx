import { StyleSheet, View } from "react-native";
import { Text } from "../../../components";
import { t } from "../../../core/translator";
import type { AssignablePerson } from "../../../items/state/lists";

/** Covers the row of a list that the chosen person can't get, so that it takes no taps. */
export const ListInstanceOverlay = ({ person }: { readonly person: AssignablePerson }) => (
  <View style={styles.veil}>
    <Text variant="subtitle1" numberOfLines={2} style={styles.text}>
      {t("Can't assign to %{firstName}, %{lastName}", {
        firstName: person.firstName ?? "",
        lastName: person.lastName ?? "",
      })}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  veil: {
    position: "absolute",
    inset: 0,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 16,
    backgroundColor: "#3C3C3CD9",
  },
  text: { color: "#FFFFFF", textAlign: "center" },
});
