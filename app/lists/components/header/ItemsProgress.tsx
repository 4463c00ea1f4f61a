import { StyleSheet, View } from "react-native";
import { Icon, Text } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { motion } from "../../../components/theme/motion";
import { t } from "../../../core/translator";

interface Props {
  readonly isDone: boolean;
  readonly complete: number;
  readonly total: number;
  readonly color: string;
}

/** The tick means that the list is submitted with nothing left open. Answering all items is not enough for it. */
export const ItemsCount = ({ isDone, complete, total, color }: Props) => (
  <View style={styles.count}>
    {isDone && <Icon name="check-circle" color={color} />}
    <Text variant="h6" style={[styles.digits, { color }]}>
      {`${complete}/${total}`}
    </Text>
  </View>
);

interface BarProps extends Omit<Props, "color" | "isDone"> {
  /** A dark bar, for the white header of a completed list. */
  readonly isDark: boolean;
}

/** How much of the list is done, as a bar along the bottom of its header. */
export const ItemsBar = ({ complete, total, isDark }: BarProps) => {
  const { colors } = useAppTheme();
  const width = `${total === 0 ? 0 : (complete / total) * 100}%` as const;
  return (
    <View
      role="progressbar"
      aria-label={t("Items done")}
      aria-valuemin={0}
      aria-valuemax={total}
      aria-valuenow={complete}
      style={[styles.track, isDark && { backgroundColor: colors.gray200 }]}
    >
      <View
        style={[styles.bar, { width, backgroundColor: isDark ? colors.green700 : colors.white1 }, GROWING]}
      />
    </View>
  );
};

const GROWING = motion({ transitionProperty: "width", transitionDuration: "300ms" });

const styles = StyleSheet.create({
  count: { flexDirection: "row", alignItems: "center", gap: 8, paddingHorizontal: 8 },
  digits: { fontVariant: ["tabular-nums"] },
  // Has a margin all around: at the header's edge the white bar would run into the page below.
  track: {
    height: 6,
    marginHorizontal: 16,
    marginBottom: 12,
    borderRadius: 3,
    overflow: "hidden",
    backgroundColor: "#FFFFFF4D",
  },
  bar: { height: 6 },
});
