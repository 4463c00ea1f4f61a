import { t } from "../../core/translator";
import { CHEVRON_SIZE } from "../barMetrics";
import type { IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";

interface Props {
  readonly onPress: () => void;
  /** Translated. */
  readonly accessibilityLabel?: string;
  readonly iconName?: IconName;
}

export const BackButton = ({
  onPress,
  iconName = "arrow-left",
  accessibilityLabel = t("Back button"),
}: Props) => <IconButton {...{ onPress, iconName, accessibilityLabel }} size={CHEVRON_SIZE} />;
