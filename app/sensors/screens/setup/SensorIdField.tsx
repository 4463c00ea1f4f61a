/*
 * A text field whose single button at the right changes with the situation. The caller holds both
 * the text and whether the nearby sensors are shown; this component reports changes to them and
 * keeps no state.
 */
import type { ComponentProps } from "react";
import { IconButton, TextInput } from "../../../components";
import { t } from "../../../core/translator";
import { isAmazonTablet } from "../../devices";

interface Props {
  readonly value: string;
  readonly error: string | null;
  readonly onChange: (id: string) => void;
  /** Shows the sensors nearby below the field. */
  readonly isSearching: boolean;
  readonly setIsSearching: (isSearching: boolean) => void;
  readonly onScan: () => void;
  readonly onFocus?: () => void;
}

/** The field for a sensor's id, which can be typed, scanned or chosen from the sensors nearby. */
export const SensorIdField = ({
  value,
  error,
  onChange,
  isSearching,
  setIsSearching,
  onScan,
  onFocus,
}: Props) => {
  // The order of the cases matters. With "a1" typed and the list open, the button clears the text;
  // with the text gone, it hides the list; with the list closed too, it opens the scanner, or the
  // list on an Amazon tablet.
  const getButton = (): ComponentProps<typeof IconButton> => {
    if (value !== "")
      return {
        iconName: "close-circle-outline",
        accessibilityLabel: t("Clear"),
        // Leaves isSearching alone, so an open list stays open after clearing.
        onPress: () => onChange(""),
      };
    if (isSearching)
      return {
        iconName: "chevron-up",
        accessibilityLabel: t("Hide sensors nearby"),
        onPress: () => setIsSearching(false),
      };
    if (isAmazonTablet())
      return {
        iconName: "chevron-down",
        accessibilityLabel: t("Show sensors nearby"),
        onPress: () => setIsSearching(true),
      };
    return { iconName: "barcode-scan", accessibilityLabel: t("Scan the label"), onPress: onScan };
  };
  const button = getButton();
  return (
    <TextInput
      label={t("Sensor ID")}
      value={value}
      error={error}
      onChangeText={(text) => {
        // Typing opens the list as well, and so does deleting the last character by hand.
        onChange(text);
        setIsSearching(true);
      }}
      onFocus={onFocus}
      autoCapitalize="none"
      autoCorrect={false}
      right={<IconButton key={button.iconName} {...button} />}
    />
  );
};
