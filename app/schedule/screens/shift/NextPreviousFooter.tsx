/*
 * Draws a bar with two buttons that lead to the neighbours of the current shift. The neighbours
 * are worked out anew on each render from the current id and the list, and the parent's callbacks
 * do the navigation, so nothing is stored here.
 */
import { StyleSheet, View } from "react-native";
import { Button, Icon, layoutMetrics, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { findPrevAndNextIds } from "./findPrevAndNextIds";

interface Props {
  readonly currentId: string | undefined;
  /** Ids of all shifts, in their order. */
  readonly allIds: readonly string[];
  /**
   * Gets a real id, never null, because the press handler checks for a neighbour before it calls.
   */
  readonly onNextPress: (nextId: string) => void;
  readonly onPreviousPress: (previousId: string) => void;
}

/** Leads from a shift to the one before it, and to the next. */
export const NextPreviousFooter = ({ currentId, allIds, onNextPress, onPreviousPress }: Props) => {
  const { colors } = useAppTheme();
  // With ids a, b, c and current id a, previousId is null and nextId is b. A null disables its
  // button, so an empty list disables both.
  const { previousId, nextId } = findPrevAndNextIds(currentId, allIds);
  return (
    <View style={[styles.row, { borderColor: colors.divider }]}>
      <Button
        asLink
        icon="chevron-left"
        aria-label={t("Previous Button")}
        disabled={previousId === null}
        onPress={() => previousId !== null && onPreviousPress(previousId)}
      >
        {t("Prev")}
      </Button>
      <Button
        asLink
        aria-label={t("Next Button")}
        disabled={nextId === null}
        onPress={() => nextId !== null && onNextPress(nextId)}
      >
        {t("Next")}
        <Icon name="chevron-right" size={layoutMetrics.icon.sm} color={colors.primary} />
      </Button>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", justifyContent: "space-between", padding: 8, borderTopWidth: 1 },
});
