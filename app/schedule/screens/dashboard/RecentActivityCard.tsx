/*
 * Draws one request as a square card with its icon, title, status, age and people, and a filler
 * card of the same size. The colour and weight of the status tell whether the request waits on the
 * person, waits on somebody else, or is decided. The activity comes fully prepared, with its texts
 * and its `onPress`, so the card itself only picks the look.
 */
import { useId } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, Touchable, useAppTheme } from "../../../components";
import { TimeSince } from "../../../components/TimeSince";
import { t } from "../../../core/translator";
import { CARD_RADIUS } from "../../components/cardSheet";
import { IconCircle } from "../../components/IconCircle";
import { ScheduleEventRequestStatusType } from "../../enums";
import { isRequestPending } from "../../model/shiftStatus";
import { ActivityPeople } from "../recentActivity/ActivityPeople";
import type { RecentActivity } from "../recentActivity/buildRecentActivityData";
import { RecentActivityIcon } from "../recentActivity/RecentActivityIcon";

/**
 * The order counts: a pending request that waits on the person gets the primary colour, not the
 * muted one. After the pending ones, approved is set apart, and whatever status is left gets the
 * error colour.
 */
const getStatusColor = ({ status, isWaitingOnMe }: RecentActivity, { colors }: AppTheme): string => {
  if (isWaitingOnMe) return colors.primary;
  if (isRequestPending({ status })) return colors.textMuted;
  return status === ScheduleEventRequestStatusType.APPROVED ? colors.secondary : colors.error;
};

/** A request on the dashboard, and how it stands. */
export const RecentActivityCard = (activity: RecentActivity) => {
  const theme = useAppTheme();
  // Gives each card an id of its own. The label replaces the card's content for screen readers, so
  // status and age reach them through the description that points to this id.
  const textsId = useId();
  const { title, iconName, status, statusText, isWaitingOnMe, updateTimestamp, people, onPress } = activity;
  const { gray100, textMuted } = theme.colors;
  // Also true for a request that waits on the person, so the lighter text is left to those that
  // wait on somebody else.
  const isSettled = isWaitingOnMe || !isRequestPending({ status });
  return (
    <Touchable
      aria-label={t("%{title} details", { title: title.short })}
      aria-describedby={textsId}
      onPress={onPress}
      style={[styles.card, { backgroundColor: gray100 }]}
    >
      <RecentActivityIcon iconName={iconName} status={status} secondaryIconBorderColor={gray100} />
      <Text variant="subtitle1" numberOfLines={1}>
        {title.short}
      </Text>
      <View id={textsId}>
        <Text
          variant={isSettled ? "subtitle2" : "body2"}
          numberOfLines={1}
          style={{ color: getStatusColor(activity, theme) }}
        >
          {statusText.short}
        </Text>
        {updateTimestamp != null && (
          <TimeSince timestamp={updateTimestamp} numberOfLines={1} style={{ color: textMuted }} />
        )}
      </View>
      <ActivityPeople people={people} />
    </Touchable>
  );
};

/** Fills the room beside a single request. */
export const RecentActivityFillerCard = () => {
  const { colors } = useAppTheme();
  return (
    <View style={[styles.card, styles.filler, { borderColor: colors.gray200 }]}>
      <IconCircle iconName="lightbulb-on" />
      <Text variant="body2">{t("This space will track shift changes as you continue making requests.")}</Text>
    </View>
  );
};

/**
 * The card's size is fixed, which is why its texts are held to one line each.
 */
const styles = StyleSheet.create({
  card: { width: 170, height: 170, padding: 12, borderRadius: CARD_RADIUS },
  filler: { gap: 8, borderWidth: 2 },
});
