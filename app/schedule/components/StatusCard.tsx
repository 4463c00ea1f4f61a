/*
 * Turns the status of a request into a bordered card with a title, the time of the decision, the
 * manager's words and a mark in the corner. Two switches over the same three statuses choose the
 * mark and the title, so a new status has to be added to both. For any other status the card has
 * neither.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, getIconForeground, type IconName, Text, useAppTheme } from "../../components";
import { Earmark } from "../../components/Earmark";
import { useMinute } from "../../components/useMinute";
import { t } from "../../core/translator";
import { ScheduleEventRequestStatusType } from "../enums";
import { CARD_RADIUS } from "./cardSheet";
import { formatTimeOfDecision } from "./requestTimes";

type Status = string | null | undefined;

interface EarmarkProps {
  readonly iconName: IconName;
  readonly backgroundColor: string;
}

/**
 * The background color found here is used twice, for the mark and for the card's border, which
 * keeps the two in step.
 */
const getEarMarkProps = (status: Status, { colors }: AppTheme): EarmarkProps | undefined => {
  switch (status) {
    case ScheduleEventRequestStatusType.APPROVED:
      return { iconName: "thumb-up", backgroundColor: colors.green500 };
    case ScheduleEventRequestStatusType.DENIED:
      return { iconName: "thumb-down", backgroundColor: colors.red500 };
    case ScheduleEventRequestStatusType.PENDING_APPROVAL:
      return { iconName: "clock", backgroundColor: colors.primary };
    // Also reached by null and undefined. The border then turns transparent but keeps its width,
    // so the card's size doesn't depend on it.
    default:
      return undefined;
  }
};

/**
 * Lowers everything after the first letter, so "ANA" becomes "Ana" and "ANA MARIA" becomes "Ana
 * maria".
 */
const capitalize = (name: string): string => name.charAt(0).toUpperCase() + name.slice(1).toLowerCase();

const getStatusCardTitle = (status: Status, approverName: string | null | undefined): string | undefined => {
  // Null, undefined and an empty name all lead to the general wording, so the title never ends
  // after "by".
  const name = approverName ? capitalize(approverName) : t("a schedule manager");
  switch (status) {
    case ScheduleEventRequestStatusType.APPROVED:
      return t("Approved by %{approverName}", { approverName: name });
    case ScheduleEventRequestStatusType.DENIED:
      return t("Denied by %{approverName}", { approverName: name });
    case ScheduleEventRequestStatusType.PENDING_APPROVAL:
      return t("Pending review...");
    default:
      return undefined;
  }
};

interface Props {
  readonly status: Status;
  readonly approverName?: string | null;
  /** What the manager said about the request. */
  readonly approvedReason?: string | null;
  /**
   * Compared with null and not tested for truth, so a timestamp of 0 would still be shown.
   */
  readonly timeOfDecision?: number | null;
}

/** Shows whether a request was approved, by whom, when and why. */
export const StatusCard = ({ status, approverName, approvedReason, timeOfDecision }: Props) => {
  const theme = useAppTheme();
  // Nothing is read from this hook. What the card can gain from it is a new render, in which
  // formatTimeOfDecision runs again.
  useMinute();
  const earmark = getEarMarkProps(status, theme);
  const title = getStatusCardTitle(status, approverName);
  // A reason changes the layout as well: title and time then share a row that may wrap, and
  // formatTimeOfDecision is told so by its second argument. Without a reason they stand below each
  // other.
  return (
    <View style={[styles.card, { borderColor: earmark?.backgroundColor ?? theme.colors.transparent }]}>
      <View style={approvedReason ? styles.inRow : undefined}>
        {title !== undefined && <Text variant="h6">{title}</Text>}
        {timeOfDecision != null && (
          <Text>{formatTimeOfDecision(timeOfDecision, Boolean(approvedReason))}</Text>
        )}
      </View>
      {Boolean(approvedReason) && <Text>{approvedReason}</Text>}
      {status === ScheduleEventRequestStatusType.PENDING_APPROVAL && (
        <Text>{t("Waiting on manager decision")}</Text>
      )}
      {earmark && <Earmark {...earmark} iconColor={getIconForeground(earmark.backgroundColor)} />}
    </View>
  );
};

/**
 * Rounded corners need the hidden overflow, or the mark in the corner would stick out over them.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 80,
    justifyContent: "center",
    padding: 16,
    // Keeps the texts clear of the mark in the corner.
    paddingRight: 66,
    overflow: "hidden",
    borderWidth: 2,
    borderRadius: CARD_RADIUS,
  },
  inRow: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 4 },
});
