import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import { GradientEdgeView } from "../../../components/GradientEdgeView";

interface Props {
  /** What the person must not take for settled. */
  readonly notice: string;
  /** Buttons, which share the row. */
  readonly children: ReactNode;
}

/** Ends a request of one's own. The content scrolls away under it. */
export const RequestFooter = ({ notice, children }: Props) => {
  const { colors } = useAppTheme();
  return (
    <GradientEdgeView style={styles.footer}>
      <Text style={[styles.notice, { color: colors.secondary }]}>{notice}</Text>
      <View style={styles.buttons}>{children}</View>
    </GradientEdgeView>
  );
};

const styles = StyleSheet.create({
  footer: {
    width: "100%",
    maxWidth: 560,
    alignSelf: "center",
    gap: 12,
    paddingHorizontal: 24,
    paddingBottom: 24,
  },
  notice: { textAlign: "center" },
  buttons: { flexDirection: "row", justifyContent: "space-around", gap: 12 },
});
