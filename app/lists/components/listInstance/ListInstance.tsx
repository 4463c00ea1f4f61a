import { memo, useEffect, useRef } from "react";
import { Pressable, StyleSheet, View, type ViewInstance } from "react-native";
import { FOCUS_RING_INSIDE, Icon, type IconName, Text } from "../../../components";
import { takeLostFocus } from "../../../components/focus";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { DUE_STATUS, type DueStatus } from "../dueStatus";
import { Progress } from "./Progress";
import { getRowColors, type RowColors } from "./rowColors";

interface Props {
  readonly accessibilityLabel: string;
  readonly title: string;
  /** The title in the reader's second language. */
  readonly altTitle?: string;
  readonly assigneeName: string;
  readonly deadlineText: string;
  readonly dueStatus: DueStatus;
  readonly isSelected: boolean;
  readonly correctiveActionCount: number;
  /** "3/8", and how much that is. */
  readonly fractionString: string;
  readonly fractionNumeric: number;
  readonly isSubmitted: boolean;
  readonly awaitsSubmission: boolean;
  readonly isRunningProcess: boolean;
  readonly isFailedProcess: boolean;
  /** What a process has to reach, such as "5°C" and an arrow. */
  readonly conditionText?: string;
  readonly conditionIcon?: IconName | null;
  readonly onPress: () => void;
}

/** The row of one list. All it takes are plain values, so that it is drawn again only when one of them changes. */
export const ListInstance = memo((props: Props) => {
  const { accessibilityLabel, title, altTitle, assigneeName, deadlineText, dueStatus, isSelected } = props;
  const {
    isRunningProcess,
    isFailedProcess,
    fractionString,
    fractionNumeric,
    isSubmitted,
    awaitsSubmission,
    onPress,
  } = props;
  const isLate = dueStatus === DUE_STATUS.PAST_DUE || isFailedProcess;
  const colors = getRowColors(useAppTheme(), { isSelected, dueStatus, isLate, isRunningProcess });
  const bodyStyle = { color: colors.body };
  const row = useRef<ViewInstance>(null);
  // Whoever leaves the list comes back to where they opened it.
  useEffect(() => (isSelected ? () => takeLostFocus(row.current) : undefined), [isSelected]);
  return (
    <Pressable
      ref={row}
      role="button"
      aria-current={isSelected ? "page" : undefined}
      aria-label={accessibilityLabel}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: colors.background },
        isSelected && { outlineColor: colors.title },
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.line}>
        <Text variant="subtitle1" numberOfLines={2} style={[styles.wide, { color: colors.title }]}>
          {title}
        </Text>
        <Sign {...props} colors={colors} />
      </View>
      {altTitle?.trim() && (
        <Text variant="body2" numberOfLines={2} style={bodyStyle}>
          {altTitle}
        </Text>
      )}
      {assigneeName.trim() !== "" && (
        <Text variant="body2" numberOfLines={2} style={bodyStyle}>
          {assigneeName}
        </Text>
      )}
      <View style={styles.line}>
        {isLate && !isFailedProcess && <Icon name="clock-alert-outline" size={16} color={colors.body} />}
        <Text variant="body2" numberOfLines={2} style={[styles.wide, bodyStyle]}>
          {isFailedProcess ? t("Process failed") : deadlineText}
        </Text>
        {!isFailedProcess && (
          <Progress
            fraction={{ fractionString, fractionNumeric }}
            isSubmitted={isSubmitted}
            awaitsSubmission={awaitsSubmission}
            textColor={colors.body}
            color={colors.ring}
            unfilledColor={colors.unfilled}
          />
        )}
      </View>
    </Pressable>
  );
});

/** Beside the title: how many corrective actions there are, or what a process has to reach. */
const Sign = ({
  correctiveActionCount,
  isFailedProcess,
  conditionText,
  conditionIcon,
  colors,
}: Props & { readonly colors: RowColors }) => {
  if (isFailedProcess) return <Icon name="alert-octagon" color={colors.title} />;
  const text = conditionText ?? (correctiveActionCount > 0 ? String(correctiveActionCount) : undefined);
  const icon = conditionText === undefined ? "alert-octagon" : conditionIcon;
  if (text === undefined) return null;
  return (
    <View style={styles.sign}>
      <Text variant="body2" style={{ color: colors.body }}>
        {text}
      </Text>
      {icon && <Icon name={icon} size={conditionText === undefined ? 20 : 15} color={colors.title} />}
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    justifyContent: "center",
    gap: 4,
    paddingHorizontal: 16,
    paddingVertical: 12,
    ...FOCUS_RING_INSIDE,
  },
  pressed: { opacity: 0.7 },
  line: { flexDirection: "row", alignItems: "center", gap: 8 },
  wide: { flex: 1 },
  sign: { flexDirection: "row", alignItems: "center", gap: 4 },
});
