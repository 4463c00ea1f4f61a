/*
 * Draws a card about one person who asks for a shift: who they are, when they asked, and what
 * taking it does to their hours and to the labor cost. The status decides how the two figures of
 * hours are labelled and ordered, and readOnly turns off the warning about the weekly limit. A
 * figure that is null or undefined is left out, while 0 is shown.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme } from "../../components";
import { type BadgeDefaultTypes, SchedulingBadge } from "../../components/SchedulingBadge";
import { useMinute } from "../../components/useMinute";
import { t } from "../../core/translator";
import { getFullName } from "../../people/display";
import { ScheduleEventRequestStatusType } from "../enums";
import { isOverWeeklyLimitHours } from "../model/companyRules";
import { CARD_RADIUS } from "./cardSheet";
import { DetailsRow } from "./DetailsRow";
import { formatHours, formatLaborCostChange } from "./figures";
import { LinkButton } from "./LinkButton";
import type { RequestPerson } from "./MultiUserAvatar";
import { formatPersonDetailsCardTimestamp } from "./requestTimes";
import { getAvatarProps, UserAvatarWithIcon } from "./UserAvatarWithIcon";

/**
 * The two figures keep their names from the server, but their meaning depends on isApproved. Read
 * them through getStatusCardProps when they are to be shown. With 32 hours now and 40 with the
 * shift, an open request has currentHours 32 and projectedHours 40, shown as Current 32 and
 * Projected 40. After the approval they are 40 and 32, shown as Previous 32 and Adjusted 40.
 */
interface Hours {
  readonly isApproved: boolean;
  readonly currentHours?: number | null;
  readonly projectedHours?: number | null;
}

/**
 * The server gives the present hours first. Once the shift was approved, those already include it, and the second
 * figure is what the person worked before.
 */
const getStatusCardProps = ({ isApproved, currentHours, projectedHours }: Hours) =>
  isApproved
    ? {
        previousOrCurrent: { label: t("Previous"), value: projectedHours },
        adjustedOrProjected: { label: t("Adjusted"), value: currentHours },
      }
    : {
        previousOrCurrent: { label: t("Current"), value: currentHours },
        adjustedOrProjected: { label: t("Projected"), value: projectedHours },
      };

interface Props extends Omit<Hours, "isApproved"> {
  readonly person?: RequestPerson | null;
  readonly status?: string | null;
  /** When the person asked. */
  readonly createTimestamp?: number | null;
  /** In the company's currency. */
  readonly laborCostChange?: number | null;
  /**
   * Used for the warning alone: the check compares the projected hours with it, and the text below
   * the figures names it.
   */
  readonly maxWeeklyHours?: number | null;
  readonly badges?: readonly (keyof typeof BadgeDefaultTypes)[];
  /** The request is decided. */
  readonly readOnly?: boolean;
  /** Shows the person's schedule. */
  readonly onSeeSchedulePress?: () => void;
}

/**
 * A component of its own, so that an update from useMinute redraws this line and not the whole
 * card. The hooks run before the return for a missing timestamp, because their order has to stay
 * the same on each render.
 */
const RequestedAt = ({ createTimestamp }: Pick<Props, "createTimestamp">) => {
  const { colors } = useAppTheme();
  useMinute();
  if (createTimestamp == null) return null;
  return (
    <Text variant="body2" style={{ color: colors.textMuted }}>
      {formatPersonDetailsCardTimestamp(createTimestamp)}
    </Text>
  );
};

/** Somebody who wants to take over a shift, with what a manager has to know before choosing. */
export const RequestPersonDetailsCard = ({
  person,
  status,
  createTimestamp,
  currentHours,
  projectedHours,
  laborCostChange,
  maxWeeklyHours,
  badges = [],
  readOnly = false,
  onSeeSchedulePress,
}: Props) => {
  const theme = useAppTheme();
  const { colors } = theme;
  // Any other status, a missing one included, is labelled as not yet approved, with Current and
  // Projected.
  const isApproved = status === ScheduleEventRequestStatusType.APPROVED;
  // Both pairs come back in the order of time, so the markup below can draw the earlier figure
  // first without knowing the status.
  const { previousOrCurrent, adjustedOrProjected } = getStatusCardProps({
    isApproved,
    currentHours,
    projectedHours,
  });
  // After the decision there is nothing left to warn of.
  const isHoursOverLimit = !readOnly && isOverWeeklyLimitHours({ projectedHours, maxWeeklyHours });
  // Each step may be missing, from the person to the picture. The avatar then gets no address, but
  // still has the names if there is a person.
  const thumbnail = person?.profilePic?.thumbnail?.fileURI;
  // The limit shows in two places that depend on the same flag: an icon beside the second figure
  // and a sentence under the figures. Change them together, or the icon would stand there without
  // its explanation.
  return (
    <View style={[styles.card, badges.length > 0 && styles.belowBadges, { backgroundColor: colors.gray100 }]}>
      {badges.length > 0 && (
        <View style={styles.badges}>
          {badges.map((type) => (
            <SchedulingBadge key={type} type={type} />
          ))}
        </View>
      )}
      <View style={styles.person}>
        <UserAvatarWithIcon
          {...getAvatarProps({ readOnly, status, uri: thumbnail, theme })}
          firstName={person?.firstName}
          lastName={person?.lastName}
        />
        <View style={styles.texts}>
          <Text variant="subtitle1">{getFullName(person)}</Text>
          <RequestedAt createTimestamp={createTimestamp} />
        </View>
      </View>
      <View style={styles.figures}>
        {previousOrCurrent.value != null && (
          <DetailsRow label={previousOrCurrent.label} value={formatHours(previousOrCurrent.value)} />
        )}
        {adjustedOrProjected.value != null && (
          <DetailsRow
            label={adjustedOrProjected.label}
            value={formatHours(adjustedOrProjected.value)}
            iconName={isHoursOverLimit ? "alert" : undefined}
            iconColor={colors.orange700}
          />
        )}
        {laborCostChange != null && (
          <DetailsRow label={t("Labor cost")} value={formatLaborCostChange(laborCostChange)} />
        )}
      </View>
      {isHoursOverLimit && (
        <Text variant="subtitle2" style={{ color: colors.orange700 }}>
          {t("More than the %{hours} allowed in a week", { hours: formatHours(maxWeeklyHours ?? 0) })}
        </Text>
      )}
      {onSeeSchedulePress && (
        <LinkButton underlined label={t("See their schedule")} onPress={onSeeSchedulePress} />
      )}
    </View>
  );
};

/**
 * The badges hang over the upper edge of the card: they are placed 12 above it and take no room in
 * the layout. For that reason belowBadges raises the upper padding from 14 to 24, which keeps the
 * person clear of them. It has to come after card in the style list to win. The list around the
 * cards needs some space above each card that has badges.
 */
const styles = StyleSheet.create({
  card: { gap: 8, paddingHorizontal: 16, paddingTop: 14, paddingBottom: 14, borderRadius: CARD_RADIUS },
  belowBadges: { paddingTop: 24 },
  badges: { position: "absolute", top: -12, left: 16, flexDirection: "row", gap: 8 },
  person: { flexDirection: "row", alignItems: "center", gap: 12 },
  texts: { flex: 1, minWidth: 0 },
  figures: { flexDirection: "row", flexWrap: "wrap", columnGap: 24, rowGap: 8 },
});
