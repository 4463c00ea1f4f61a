/*
 * Lays out one activity as a pressable row: the icon, then a column of texts and avatars, then a
 * chevron. It takes the fields of an activity as its props, so the list can spread an item into
 * it, and it does no work of its own on the request. The texts come translated and the press
 * handler comes ready to use.
 */
import { StyleSheet, View } from "react-native";
import { FOCUS_RING_INSIDE, Icon, Text, Touchable, useAppTheme } from "../../../components";
import { TimeSince } from "../../../components/TimeSince";
import { ActivityPeople } from "./ActivityPeople";
import type { RecentActivity } from "./buildRecentActivityData";
import { RecentActivityIcon } from "./RecentActivityIcon";

/** A row in the list of all recent requests. */
export const RecentActivityThread = ({
  title,
  iconName,
  status,
  statusText,
  isWaitingOnMe,
  description,
  people,
  submitTimestamp,
  onPress,
}: RecentActivity) => {
  const { colors } = useAppTheme();
  // The time is left out for a missing timestamp but not for zero. A request that waits on the
  // person has its status in the primary colour and another text style, to stand out from the
  // rest.
  return (
    <Touchable onPress={onPress} style={[styles.row, { borderBottomColor: colors.divider }]}>
      <RecentActivityIcon iconName={iconName} status={status} />
      <View style={styles.texts}>
        <View style={styles.top}>
          <Text variant="subtitle1" numberOfLines={1} style={styles.title}>
            {title.long}
          </Text>
          {submitTimestamp != null && (
            <TimeSince timestamp={submitTimestamp} style={{ color: colors.textMuted }} />
          )}
        </View>
        <Text
          variant={isWaitingOnMe ? "subtitle2" : "body2"}
          style={isWaitingOnMe && { color: colors.primary }}
        >
          {statusText.long}
        </Text>
        {description.map((line, index) => (
          <Text key={index} variant="body2" style={{ color: colors.textMuted }}>
            {line}
          </Text>
        ))}
        <ActivityPeople people={people} />
      </View>
      <Icon name="chevron-right" color={colors.textMuted} />
    </Touchable>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 14,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    ...FOCUS_RING_INSIDE,
  },
  texts: { flex: 1, minWidth: 0 },
  top: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flex: 1 },
});
