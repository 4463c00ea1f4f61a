import { Fragment, type ReactNode } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from "react-native";
import { DialogTitle } from "../portal/Layer";
import { layoutMetrics, useAppTheme } from "../theme";

interface Props {
  /** An element of one's own instead of a text. */
  readonly title?: ReactNode;
  readonly leftButtonItems?: readonly ReactNode[];
  readonly rightButtonItems?: readonly ReactNode[];
  readonly buttonItemSpacing?: number;
  /** Between the items and the edge of the dialog. */
  readonly outerSpacing?: number;
  readonly style?: StyleProp<ViewStyle>;
  readonly titleStyle?: StyleProp<TextStyle>;
}

/** The bar of a large dialog: its title in the middle, and what can be pressed at both ends. */
export const DialogHeader = ({
  title,
  leftButtonItems = [],
  rightButtonItems = [],
  buttonItemSpacing = 5,
  outerSpacing = 18,
  style,
  titleStyle,
}: Props) => {
  const { colors } = useAppTheme();
  const renderItems = (items: readonly ReactNode[]) =>
    items.map((item, index) => <Fragment key={index}>{item}</Fragment>);
  return (
    <View style={[styles.bar, { paddingHorizontal: outerSpacing, borderColor: colors.gray300 }, style]}>
      <View style={[styles.side, { gap: buttonItemSpacing }]}>{renderItems(leftButtonItems)}</View>
      {typeof title === "string" ? (
        <DialogTitle style={[styles.title, titleStyle]}>{title}</DialogTitle>
      ) : (
        title
      )}
      <View style={[styles.side, styles.end, { gap: buttonItemSpacing }]}>
        {renderItems(rightButtonItems)}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  bar: {
    minHeight: 64,
    alignSelf: "stretch",
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingVertical: 8,
    borderBottomWidth: 1,
  },
  // Both sides are at least as wide as a button, so that the title stays in the middle. A long title makes room for
  // what is in them.
  side: {
    flexGrow: 1,
    flexShrink: 0,
    minWidth: layoutMetrics.touchTarget,
    flexDirection: "row",
    alignItems: "center",
  },
  end: { justifyContent: "flex-end" },
  title: { flexShrink: 1, textAlign: "center" },
});
