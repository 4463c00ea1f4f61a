import { StyleSheet, View } from "react-native";
import { Icon, Text } from "../../../components";
import {
  type AppTheme,
  adjustTransparency,
  layoutMetrics,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../../components/theme";
import { useCurrent } from "../../../components/useCurrent";
import { t } from "../../../core/translator";
import { ICON_SIZE } from "../headerSheet";
import { describeCompletion, type EndedList } from "../listTimes";

export const NoItemsBanner = ({ itemsCount }: { readonly itemsCount: number }) => {
  const styles = useDynamicStyleSheet(sheet);
  if (itemsCount > 0) return null;
  return (
    <View style={styles.noItems}>
      <Text variant="body2">
        {t(
          "There does not appear to be items in this list. Try adding items to your template and create this list again.",
        )}
      </Text>
    </View>
  );
};

/** Tells people who are working in a list that it was deleted, before they enter more for nothing. */
export const GoneBanner = () => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  return (
    <View role="alert" style={styles.gone}>
      <Icon name="alert-circle-outline" size={layoutMetrics.icon.sm} color={colors.error} />
      <Text style={styles.goneText}>
        {t("This list was deleted or replaced by another one. It takes no more answers.")}
      </Text>
    </View>
  );
};

interface SweptCountProps {
  readonly count?: number | null;
  readonly color: string;
}

/** How many items are submitted, which may be hidden. */
export const SweptCountBanner = ({ count, color }: SweptCountProps) =>
  count ? (
    <Text variant="caption" numberOfLines={1} style={{ color }}>
      {t({ one: "%{count} item submitted", other: "%{count} items submitted" }, { count })}
    </Text>
  ) : null;

/** Says whether a completed list was done in time. */
export const CompletionBanner = ({ color, ...times }: EndedList & { readonly color: string }) => {
  const text = useCurrent(() => describeCompletion(times), 1000);
  return text ? (
    <Text variant="caption" numberOfLines={1} style={{ color }}>
      {text}
    </Text>
  ) : null;
};

interface RequirementProps {
  /** Absent when the list is no corrective action. */
  readonly isRequired?: boolean | null;
  readonly isMobile: boolean;
  readonly color: string;
}

export const CorrectiveActionRequirement = ({ isRequired, isMobile, color }: RequirementProps) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  if (isRequired == null) return null;
  const icon = isRequired ? "alert-octagon" : "alert";
  const text = isRequired ? t("Required") : t("Optional");
  if (isMobile) return <Icon name={icon} size={18} color={color} accessibilityLabel={text} />;
  return (
    <View style={styles.chip}>
      <Icon name={icon} size={ICON_SIZE} color={isRequired ? CHIP.required : CHIP.optional} />
      <Text variant="subtitle2" style={{ color: colors.black2 }}>
        {text}
      </Text>
    </View>
  );
};

/** Fixed colours, since the chip behind them is white in both themes. */
const CHIP = { required: "#C00400", optional: "#F79C00" } as const;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    noItems: {
      paddingHorizontal: 16,
      paddingVertical: 12,
      backgroundColor: adjustTransparency(colors.surface, "CC"),
    },
    gone: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      backgroundColor: colors.surface,
    },
    goneText: { flex: 1, color: colors.error },
    chip: {
      height: 28,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 10,
      borderRadius: 14,
      backgroundColor: colors.white1,
    },
  });
