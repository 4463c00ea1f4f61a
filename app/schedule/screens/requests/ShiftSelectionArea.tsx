/*
 * Draws one slot of a request form in one of two states: a card once a shift is chosen, or a
 * dashed box to tap while there is none. It keeps no state of its own, so the parent holds the
 * shift, decides when the slot is highlighted and reacts to the presses. A highlight colors the
 * dashed box and adds an alert text, and both vanish as soon as a shift arrives, even if
 * isHighlighted stays true.
 */
import type { Ref } from "react";
import { StyleSheet, View, type ViewInstance } from "react-native";
import { Heading, Text, Touchable, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { CARD_RADIUS } from "../../components/cardSheet";
import { LinkButton } from "../../components/LinkButton";
import type { FormattedShift } from "../../model/records";
import { RequestedShiftCard } from "./RequestedShiftCard";

interface Props {
  /**
   * Lands on the outermost View, so the caller reaches the whole slot with its heading.
   */
  readonly ref?: Ref<ViewInstance>;
  readonly title: string;
  /**
   * The link to see everything also needs the shift's person, so an open shift doesn't get it even
   * if onSeeAllPress is given.
   */
  readonly shift: FormattedShift | null;
  /** Marks the area after somebody wanted to go on without a shift. */
  readonly isHighlighted: boolean;
  readonly onSelectAShiftPress: () => void;
  readonly onAlreadySelectedShiftPress: () => void;
  /** Shows the whole schedule of the shift's owner. */
  readonly onSeeAllPress?: () => void;
}

/** The chosen shift of a request, or the button to choose one. */
export const ShiftSelectionArea = ({
  ref,
  title,
  shift,
  isHighlighted,
  onSelectAShiftPress,
  onAlreadySelectedShiftPress,
  onSeeAllPress,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <View ref={ref} style={styles.area}>
      <View style={styles.header}>
        <Heading level={2} variant="subtitle1" style={styles.title}>
          {title}
        </Heading>
        {shift?.person && onSeeAllPress && (
          <LinkButton underlined label={t("see all")} onPress={onSeeAllPress} />
        )}
      </View>
      {shift ? (
        <RequestedShiftCard shift={shift} onPress={onAlreadySelectedShiftPress} />
      ) : (
        <Touchable
          aria-label={t("Area to select a shift")}
          onPress={onSelectAShiftPress}
          style={[styles.empty, { borderColor: isHighlighted ? colors.primary : colors.gray200 }]}
        >
          <Text style={{ color: colors.primary }}>{t("Tap to select a shift")}</Text>
        </Touchable>
      )}
      {!shift && isHighlighted && (
        <Text role="alert" variant="body2" style={{ color: colors.error }}>
          {t("A shift is missing here.")}
        </Text>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  area: { gap: 8 },
  header: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: 16 },
  title: { flex: 1 },
  empty: {
    minHeight: 96,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderStyle: "dashed",
    borderRadius: CARD_RADIUS,
  },
});
