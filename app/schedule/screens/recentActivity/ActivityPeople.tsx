/*
 * Draws a row of small avatars in the order given, keyed by position because one person may appear
 * twice.
 */
import { StyleSheet, View } from "react-native";
import { PersonAvatar } from "../../../people/PersonAvatar";
import type { RecentActivity } from "./buildRecentActivityData";

/** The people who asked, were asked, and decided. */
export const ActivityPeople = ({ people }: Pick<RecentActivity, "people">) => (
  <View style={styles.row}>
    {people.map((person, index) => (
      <PersonAvatar key={index} person={person} size={24} />
    ))}
  </View>
);

/**
 * The automatic margin moves the row to the bottom of a taller column.
 */
const styles = StyleSheet.create({ row: { flexDirection: "row", gap: 4, marginTop: "auto", paddingTop: 8 } });
