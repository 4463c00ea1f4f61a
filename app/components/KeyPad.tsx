import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { TYPED_FAST } from "../platform/taps";
import { type AppTheme, useDynamicStyleSheet } from "./theme";

/** Keys that share the width of the pad. */
export const KeyRow = ({ children }: { readonly children: ReactNode }) => (
  <View {...TYPED_FAST} style={layout.row}>
    {children}
  </View>
);

/** Rows of keys that share the height of their place. */
export const KeyPad = ({ children }: { readonly children: ReactNode }) => {
  const styles = useDynamicStyleSheet(sheet);
  return <View style={[layout.pad, styles.lines]}>{children}</View>;
};

// The lines between the keys are what shows of the pad behind them.
const layout = StyleSheet.create({
  pad: { flex: 1, gap: 1, paddingTop: 1 },
  row: { flex: 1, flexDirection: "row", gap: 1 },
});

const sheet = ({ colors }: AppTheme) => StyleSheet.create({ lines: { backgroundColor: colors.divider } });
