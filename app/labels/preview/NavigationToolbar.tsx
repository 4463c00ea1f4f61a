/*
 * Shows which label of how many is on view, between two arrow buttons. It keeps no position of its
 * own: the parent changes it and passes a new `value`.
 */
import { StyleSheet } from "react-native";
import { IconButton, Surface, Text } from "../../components";
import { t } from "../../core/translator";

interface Props {
  /** Counted from 1. */
  readonly value: number;
  readonly total: number;
  readonly onNext: () => void;
  readonly onPrevious: () => void;
}

/**
 * With a total of 3, value 1 disables the left button and value 3 the right one, so callers in
 * that range needn't check the ends.
 */
export const NavigationToolbar = ({ value, total, onNext, onPrevious }: Props) => (
  <Surface style={styles.bar}>
    <IconButton
      iconName="arrow-left-circle-outline"
      accessibilityLabel={t("Previous label")}
      size={28}
      disabled={value === 1}
      onPress={onPrevious}
    />
    <Text variant="h6">{t("%{value} of %{total}", { value, total })}</Text>
    <IconButton
      iconName="arrow-right-circle-outline"
      accessibilityLabel={t("Next label")}
      size={28}
      disabled={value === total}
      onPress={onNext}
    />
  </Surface>
);

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", borderRadius: 50, boxShadow: "0 3px 10px #00000040" },
});
