import type { StyleProp, ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { CHEVRON_SIZE } from "../barMetrics";
import { IconButton } from "../IconButton";

interface Props {
  readonly onPress: () => void;
  /** Translated. */
  readonly accessibilityLabel?: string;
  readonly color?: string;
  readonly style?: StyleProp<ViewStyle>;
}

export const BackButton = ({ accessibilityLabel = t("Back button"), ...props }: Props) => (
  <IconButton {...props} iconName="arrow-left" size={CHEVRON_SIZE} accessibilityLabel={accessibilityLabel} />
);
