import { StyleSheet } from "react-native";
import type { IconName } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { ListItemButton } from "../itemParts/ListItemButton";

/** Marks a corrective action that is required. */
const REQUIRED_ICON: IconName = "alert-octagon";

interface Props {
  readonly isRequired: boolean;
  readonly isComplete: boolean;
  /** The list can't be opened from here. */
  readonly isDisabled?: boolean;
  readonly onPress: () => void;
}

/** Opens the list that an answer called for. */
export const ActionButton = ({ isRequired, isComplete, isDisabled = false, onPress }: Props) => {
  const { colors } = useAppTheme();
  const openIcon = isRequired ? REQUIRED_ICON : undefined;
  return (
    <ListItemButton
      label={isRequired ? t("Required action") : t("Optional action")}
      color={isRequired ? colors.error : colors.yellow800}
      leadingIcon={isComplete ? "check-bold" : openIcon}
      trailingIcon={isDisabled ? undefined : "arrow-right"}
      outlined={!isComplete}
      disabled={isComplete}
      forceOnPress={!isDisabled}
      onPress={onPress}
      style={styles.button}
    />
  );
};

const styles = StyleSheet.create({ button: { alignSelf: "flex-end", marginBottom: 12 } });
