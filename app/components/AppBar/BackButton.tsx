import type { StyleProp, ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { CHEVRON_SIZE } from "../barMetrics";
import { IconButton } from "../IconButton";

interface Props {
  readonly onPress: () => void;
  readonly color?: string;
  readonly style?: StyleProp<ViewStyle>;
}

export const BackButton = (props: Props) => (
  <IconButton {...props} iconName="arrow-left" size={CHEVRON_SIZE} accessibilityLabel={t("Back button")} />
);
