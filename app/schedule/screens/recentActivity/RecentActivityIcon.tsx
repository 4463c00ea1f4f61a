/*
 * Draws a round icon for the kind of a request and, once the request is no longer pending, a badge
 * with a thumb up or down. The status decides both parts: a pending request has a strong circle
 * and no badge, a resolved one a muted circle with a coloured badge.
 */
import { StyleSheet, View } from "react-native";
import { getIconForeground, Icon, type IconName, useAppTheme } from "../../../components";
import { ScheduleEventRequestStatusType as Status } from "../../enums";
import { isRequestPending } from "../../model/shiftStatus";
import type { RecentActivity } from "./buildRecentActivityData";

interface Props {
  readonly iconName: IconName;
  readonly status: RecentActivity["status"];
  /** The colour of what lies behind the badge, which its edge takes. */
  readonly secondaryIconBorderColor?: string;
}

/** The kind of a request, with its status in the corner. Texts beside the icon say both. */
export const RecentActivityIcon = ({ iconName, status, secondaryIconBorderColor }: Props) => {
  const { colors } = useAppTheme();
  const isResolved = !isRequestPending({ status });
  // Approval alone gives the green thumb up. Whatever else is resolved, such as denied, rejected
  // or canceled, gets the red thumb down.
  const isApproved = status === Status.APPROVED;
  const badge = {
    borderColor: secondaryIconBorderColor ?? colors.background,
    backgroundColor: isApproved ? colors.green500 : colors.red500,
  };
  return (
    <View aria-hidden style={styles.square}>
      <View style={[styles.circle, { backgroundColor: isResolved ? colors.black8 : colors.primary }]}>
        <Icon name={iconName} color={isResolved ? colors.black4 : colors.textInverted} />
      </View>
      {isResolved && (
        <View style={[styles.badge, badge]}>
          <Icon
            name={isApproved ? "thumb-up" : "thumb-down"}
            size={12}
            color={getIconForeground(badge.backgroundColor)}
          />
        </View>
      )}
    </View>
  );
};

/**
 * The square is 6 wider and higher than the circle, and the badge sits in its bottom right corner,
 * so it sticks out of the circle by 6 on both sides.
 */
const styles = StyleSheet.create({
  square: { width: 46, height: 46 },
  circle: { width: 40, height: 40, alignItems: "center", justifyContent: "center", borderRadius: 20 },
  badge: {
    position: "absolute",
    right: 0,
    bottom: 0,
    width: 24,
    height: 24,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 2,
    borderRadius: 12,
  },
});
