import { StyleSheet, View } from "react-native";
import { Icon } from "../../components";

/** On the picture of a film, whatever it shows. */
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
