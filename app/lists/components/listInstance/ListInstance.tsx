import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Text } from "../../../components";
import { ColumnRow } from "../../../components/SideColumn";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import { DUE_STATUS, type DueStatus } from "../dueStatus";
import { Progress } from "./Progress";
import { getRowColors, type RowColors } from "./rowColors";

interface Props {
  readonly accessibilityLabel: string;
  readonly title: string;
  /** The title in the reader's second language, or when a process began that isn't the only one of its name. */
  readonly altTitle?: string;
  readonly assigneeName: string;
  readonly deadlineText: string;
  readonly dueStatus: DueStatus;
  readonly isSelected: boolean;
  readonly correctiveActionCount: number;
  /** Progress as a text such as "3/8", and below as a number between 0 and 1. */
  readonly fractionString: string;
  readonly fractionNumeric: number;
  readonly isDone: boolean;
  readonly submission: string;
  readonly isRunningProcess: boolean;
  readonly isFailedProcess: boolean;
  /** The temperature that a process has to reach, such as "5°C", and an arrow up or down. */
  readonly conditionText?: string;
  readonly conditionIcon?: IconName | null;
  readonly onPress: () => void;
}

/** The row of one list. All it takes are plain values, so that it is drawn again only when one of them changes. */
export const ListInstance = memo((props: Props) => {
  const { accessibilityLabel, title, altTitle, assigneeName, deadlineText, dueStatus, isSelected } = props;
  const { isRunningProcess, isFailedProcess, fractionString, fractionNumeric, isDone, submission, onPress } =
    props;
  const isLate = dueStatus === DUE_STATUS.PAST_DUE || isFailedProcess;
  const colors = getRowColors(useAppTheme(), { isSelected, dueStatus, isLate, isRunningProcess });
  const bodyStyle = { color: colors.body };
  return (
    <ColumnRow
      accessibilityLabel={accessibilityLabel}
      isSelected={isSelected}
      onPress={onPress}
      style={[styles.row, { backgroundColor: colors.background }]}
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
        <Text variant="body2" style={[styles.wide, bodyStyle]}>
          {isFailedProcess ? t("Process failed") : deadlineText}
        </Text>
        {!isFailedProcess && (
          <Progress
            fraction={{ fractionString, fractionNumeric }}
            isDone={isDone}
            submission={submission}
            textColor={colors.body}
            color={colors.ring}
            unfilledColor={colors.unfilled}
          />
        )}
      </View>
    </ColumnRow>
  );
});

/** Beside the title: the number of corrective actions, or what a process has to reach. */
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
  row: { minHeight: 72, justifyContent: "center" },
  line: { flexDirection: "row", alignItems: "center", gap: 8 },
  wide: { flex: 1 },
  sign: { flexDirection: "row", alignItems: "center", gap: 4 },
});
