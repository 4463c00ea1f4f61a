/*
 * Draws the pill with an icon and a label that `HistoryButton` and `ScheduleButton` share. It
 * decides nothing itself: those two choose whether it appears and what a press does.
 */
import { StyleSheet } from "react-native";
import {
  type AppTheme,
  Icon,
  type IconName,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";

interface Props {
  readonly icon: IconName;
  readonly label: string;
  readonly onPress: () => void;
}

/** Leads from a person's record to other pages about that person. */
export const RecordButton = ({ icon, label, onPress }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Touchable onPress={onPress} style={styles.pill}>
      <Icon name={icon} color={styles.icon.color} />
      <Text variant="subtitle2">{label}</Text>
    </Touchable>
  );
};

/**
 * `icon` is not applied as a style. Its colour is read from the sheet and passed to `Icon` as a
 * prop, so the entry must keep a `color`.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    pill: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 16,
      borderWidth: 1,
      borderRadius: 16,
      borderColor: colors.divider,
    },
    icon: { color: colors.primary },
  });
