import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { DialogTitle } from "../portal/Layer";
import { layoutMetrics, useAppTheme } from "../theme";

interface Props {
  readonly title?: string;
  readonly centerTitle?: boolean;
  readonly numberOfLines?: number;
  /** Drawn before and after the title. */
  readonly left?: ReactNode;
  readonly right?: ReactNode;
  readonly borderless?: boolean;
  /** Drawn below the title. */
  readonly children?: ReactNode;
}

export const SheetHeader = ({
  title,
  centerTitle = false,
  numberOfLines,
  left,
  right,
  borderless = false,
  children,
}: Props) => {
  const { colors } = useAppTheme();
  const room = centerTitle && <View style={styles.room} />;
  return (
    <View style={[styles.header, !borderless && { borderBottomWidth: 2, borderColor: colors.gray300 }]}>
      {(left || title !== undefined || right) && (
        <View style={styles.row}>
          {left ? <View style={styles.side}>{left}</View> : right && room}
          {title !== undefined && (
            <DialogTitle numberOfLines={numberOfLines} style={[styles.title, centerTitle && styles.centred]}>
              {title}
            </DialogTitle>
          )}
          {right ? <View style={styles.side}>{right}</View> : left && room}
        </View>
      )}
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  header: { paddingHorizontal: 16, paddingVertical: 8, gap: 8 },
  row: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 8 },
  side: { flexShrink: 1, justifyContent: "center" },
  /** As wide as a button on the other side, so that the title stays in the middle. */
  room: { width: layoutMetrics.touchTarget },
  title: { flex: 1 },
  centred: { textAlign: "center" },
});
