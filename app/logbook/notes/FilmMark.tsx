import { StyleSheet, View } from "react-native";
import { Icon } from "../../components";

/** Marks the picture of a film, readable on any background. */
export const FilmMark = () => (
  <View style={styles.place}>
    <View style={styles.disc}>
      <Icon name="play" size={32} color="white" />
    </View>
  </View>
);

const styles = StyleSheet.create({
  place: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
  disc: { padding: 8, borderRadius: 24, backgroundColor: "#000000A0" },
});
