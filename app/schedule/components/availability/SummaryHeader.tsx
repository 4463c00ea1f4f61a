/*
 * Tells where an availability stands. One that is in force gets a single title line, with a check
 * mark unless it is an exception. Any other gets a muted message above its start date, and for
 * some statuses a coloured mark in the corner. The check for being in force comes first and picks
 * the message, the mark and the layout, so the three stay in step.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Divider, Icon, type IconName, Text, useAppTheme } from "../../../components";
import { Earmark } from "../../../components/Earmark";
import { t } from "../../../core/translator";
import type { AvailabilityGroupItem } from "../../availability/records";
import { checkIfAvailabilityIsCurrent } from "../../availability/requests";
import { ScheduleEventRequestStatusType } from "../../enums";
import { formatTimestamp, SCHEDULE_FORMATS } from "../../model/dates";

type Status = AvailabilityGroupItem["status"];
const { APPROVED, CANCELED, DENIED, PENDING_APPROVAL } = ScheduleEventRequestStatusType;

/**
 * Being in force outranks the status: an approved availability reads "New availability starts"
 * until then and "Weekly availability" afterwards. The exception flag changes the wording just for
 * one in force.
 */
const getHeaderMessage = (status: Status, isCurrent: boolean, isException: boolean): string => {
  if (isCurrent) return isException ? t("Availability exceptions") : t("Weekly availability");
  switch (status) {
    case PENDING_APPROVAL:
      return t("Pending approval...");
    case DENIED:
      return t("Availability update denied");
    case APPROVED:
      return t("New availability starts");
    case CANCELED:
      return t("Availability update canceled");
    default:
      // Fails loudly on a status outside the four above, rather than showing a header without a
      // message.
      throw new Error(`Invalid availability status: ${status}`);
  }
};

/**
 * A canceled availability falls to the default and has no mark, as its message says enough.
 */
const getEarmark = (
  status: Status,
  { colors }: AppTheme,
): { readonly iconName: IconName; readonly backgroundColor: string } | undefined => {
  switch (status) {
    case PENDING_APPROVAL:
      return { iconName: "progress-clock", backgroundColor: colors.primary };
    case DENIED:
      return { iconName: "thumb-down-outline", backgroundColor: colors.error };
    case APPROVED:
      return { iconName: "thumb-up", backgroundColor: colors.accent };
    default:
      return undefined;
  }
};

interface Props {
  readonly status: Status;
  readonly startTimestamp: number;
  /**
   * The card sets it when it has at least one exception.
   */
  readonly isAvailabilityException?: boolean;
}

/** The status of an availability, and from when on it applies. */
export const SummaryHeader = ({ status, startTimestamp, isAvailabilityException = false }: Props) => {
  const theme = useAppTheme();
  const { colors } = theme;
  // Stands after the theme hook, since hooks must run in the same order on each render. It also
  // keeps a missing status away from getHeaderMessage, which would throw for one that isn't in
  // force.
  if (!status) return null;
  const isCurrent = checkIfAvailabilityIsCurrent(startTimestamp, status);
  const message = getHeaderMessage(status, isCurrent, isAvailabilityException);
  // Without the check for being in force, a running approved availability would still carry the
  // thumbs-up of a coming one.
  const earmark = isCurrent ? undefined : getEarmark(status, theme);
  return (
    <>
      <View testID="summary-header" style={[styles.header, isCurrent && styles.current]}>
        {isCurrent ? (
          <>
            <Text variant="h6" style={styles.title}>
              {message}
            </Text>
            {!isAvailabilityException && (
              <Icon name="checkbox-marked-circle-outline" size={24} color={colors.primary} />
            )}
          </>
        ) : (
          <>
            <Text variant="body2" style={{ color: colors.textMuted }}>
              {message}
            </Text>
            <Text variant="h6">{formatTimestamp(startTimestamp, SCHEDULE_FORMATS.WEEKDAY_OF_YEAR)}</Text>
          </>
        )}
        {earmark && <Earmark {...earmark} iconColor={colors.surface} />}
      </View>
      <Divider />
    </>
  );
};

/**
 * The header in force has no corner mark, so current sets the right padding back from 56 to 16. It
 * has to follow header in the style list for that.
 */
const styles = StyleSheet.create({
  // Keeps the texts clear of the mark in the corner, which the card cuts to its shape.
  header: { padding: 16, paddingRight: 56, overflow: "hidden" },
  current: { flexDirection: "row", alignItems: "center", gap: 16, paddingRight: 16 },
  title: { flex: 1 },
});
