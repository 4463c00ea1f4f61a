/*
 * Shows warnings as a list of snackbars or, once put away, as a single button. The list starts
 * open with the first few, and a last row brings out the rest. Pressing a warning folds the list,
 * and the button opens it again. Warnings keep the order in which they come.
 */
import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { layoutMetrics, useAppTheme } from "../../components";
import { FloatingButton } from "../../components/FAB/FloatingButton";
import { Snackbar } from "../../components/snackbar/Snackbar";
import { motion } from "../../components/theme/motion";
import { t } from "../../core/translator";
import { type PreviewWarning, stringifyValue, warningErrorKeyToMsg } from "./warnings";

interface Props {
  readonly warnings: readonly PreviewWarning[];
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** More warnings at first would cover the label. */
const SHOWN_AT_FIRST = 3;

/** The label's problems, beside it. A press puts the list away. */
export const PrintPreviewWarnings = ({ warnings, containerStyle }: Props) => {
  const { colors } = useAppTheme();
  // The parent mounts this anew for another label, and when warnings return after there were none,
  // so the list is then open again.
  const [isExpanded, setIsExpanded] = useState(true);
  const [showsAll, setShowsAll] = useState(false);
  const toggle = () => {
    setIsExpanded(!isExpanded);
    // Whichever way it is toggled, the list next opens in its short form.
    setShowsAll(false);
  };
  // One error is enough for red. The folded button gets the whole list, so it also tells of an
  // error among the rows that were left out.
  const colorOf = (list: readonly PreviewWarning[]) =>
    list.some(({ severity }) => severity === "error") ? colors.red500 : colors.yellow500;
  const shown = showsAll ? warnings : warnings.slice(0, SHOWN_AT_FIRST);
  // Five warnings give three rows and "+2 more". After a press on that row all five show, the
  // count is 0 and the row goes away.
  const count = warnings.length - shown.length;
  return (
    <View style={[styles.place, containerStyle]}>
      {isExpanded ? (
        <View style={styles.list}>
          {shown.map((warning, at) => (
            <Snackbar
              // The position, as the same warning can be there twice.
              key={at}
              dense
              icon="alert-outline"
              iconColor={colorOf([warning])}
              title={warningErrorKeyToMsg(warning.type)}
              subtitle={stringifyValue(warning.value)}
              onPress={toggle}
            />
          ))}
          {count > 0 && (
            <Snackbar dense title={t("+%{count} more", { count })} onPress={() => setShowsAll(true)} />
          )}
        </View>
      ) : (
        <FloatingButton
          type="contrast"
          icon="alert"
          color={colorOf(warnings)}
          accessibilityLabel={t("Show warnings")}
          onPress={toggle}
          style={styles.button}
        />
      )}
    </View>
  );
};

/**
 * Serves as both the list's width and the distance it slides in from the left, so the two have to
 * change together. On a narrow screen `maxWidth` makes the list smaller.
 */
const WIDTH = 500;

const styles = StyleSheet.create({
  place: { alignItems: "flex-start", maxWidth: "100%", pointerEvents: "box-none" },
  list: {
    width: WIDTH,
    maxWidth: "100%",
    gap: layoutMetrics.margin.sm,
    ...motion({
      animationKeyframes: {
        from: { transform: `translateX(-${WIDTH}px)` },
        to: { transform: "translateX(0)" },
      },
      animationDuration: "200ms",
    }),
  },
  button: motion({
    animationKeyframes: { from: { opacity: 0 }, to: { opacity: 1 } },
    animationDuration: "200ms",
  }),
});
