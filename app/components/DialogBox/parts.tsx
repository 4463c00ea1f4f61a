import type { ReactNode } from "react";
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";

export const PADDING_SIDES = 24;

interface ContentProps {
  readonly children: ReactNode;
  readonly paddingHorizontal?: number;
  readonly paddingVertical?: number;
  readonly centered?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

/** The content of a dialog. It scrolls when the dialog would be higher than the screen. */
export const Content = ({
  children,
  paddingHorizontal = PADDING_SIDES,
  paddingVertical = 16,
  centered = false,
  style,
}: ContentProps) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    style={styles.scroll}
    contentContainerStyle={[
      styles.content,
      { paddingHorizontal, paddingVertical },
      centered && styles.centered,
      style,
    ]}
  >
    {children}
  </ScrollView>
);

interface FooterProps {
  readonly direction?: "horizontal" | "vertical";
  readonly spacing?: "standard" | number;
  readonly style?: StyleProp<ViewStyle>;
  readonly children: ReactNode;
}

/** The buttons at the end of a dialog. */
export const Footer = ({ direction = "horizontal", spacing = "standard", style, children }: FooterProps) => (
  <View
    style={[
      styles.footer,
      direction === "horizontal" && styles.row,
      { gap: spacing === "standard" ? 16 : spacing },
      style,
    ]}
  >
    {children}
  </View>
);

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { flexGrow: 1, gap: 16 },
  centered: { alignItems: "center", justifyContent: "center" },
  footer: { marginTop: "auto", paddingHorizontal: PADDING_SIDES, paddingTop: 8, paddingBottom: 24 },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", justifyContent: "flex-end" },
});
