import type { StyleProp, ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { useLeaving } from "../../router";
import { IconButton } from "../IconButton";

interface Props {
  readonly close: () => void;
  readonly color?: string;
  readonly style?: StyleProp<ViewStyle>;
}

export const CloseButton = ({ close, color, style }: Props) => (
  <IconButton
    iconName="close"
    color={color}
    accessibilityLabel={t("Close")}
    onPress={useLeaving(close)}
    style={style}
  />
);
