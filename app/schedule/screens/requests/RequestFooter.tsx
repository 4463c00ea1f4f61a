import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../../components";
import { GradientEdgeView } from "../../../components/GradientEdgeView";

interface Props {
  /** Says what is not settled yet, such as that the person still has to work the shift. */
  readonly notice: string;
  /** Buttons, which share a row. */
  readonly children: ReactNode;
}

/** The end of the screen of a person's own request, while the content scrolls under it. */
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
  buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-around", gap: 12 },
});
