/*
 * Draws a titled group with an optional element beside the title, the children below and a divider
 * at the end. The title is used twice: as a visible heading of the second level and as the name
 * under which screen readers announce the group.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, Heading } from "../../components";

interface Props {
  readonly title: string;
  /** Drawn beside the title. */
  readonly right?: ReactNode;
  readonly children?: ReactNode;
}

/** What belongs together on a page of the printers. */
export const Section = ({ title, right, children }: Props) => (
  <View role="group" aria-label={title} style={styles.section}>
    <View style={styles.header}>
      <Heading level={2} variant="subtitle1">
        {title}
      </Heading>
      {right}
    </View>
    {children}
    <Divider />
  </View>
);

const styles = StyleSheet.create({
  section: { gap: 8, paddingTop: 16 },
  header: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 16,
    paddingHorizontal: 16,
  },
});
