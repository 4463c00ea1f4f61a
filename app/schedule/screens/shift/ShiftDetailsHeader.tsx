/*
 * Shows the day of a shift and its start and end, with an optional line above for the location
 * badge and the finished mark. It keeps no state and works from its props alone, apart from the
 * theme's colours.
 */
import { StyleSheet, View } from "react-native";
import { Heading, Icon, Text, useAppTheme } from "../../../components";
import { Badge } from "../../../components/Badge";
import { Chip } from "../../../components/Chip";
import { t } from "../../../core/translator";
import { formatTimestamp, getFormattedEndTime, SCHEDULE_FORMATS } from "../../model/dates";
import type { MultiLocationScheduling } from "../../useMultiLocationScheduling";

interface Props {
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  /**
   * Changes only how the end time is written.
   */
  readonly endTimeEstimated: boolean;
  readonly isFinished: boolean;
  /**
   * Used only to find the badge.
   */
  readonly locationId: string | undefined;
  readonly multiLocationSchedulingProps?: MultiLocationScheduling;
}

/** When the shift is, and where, for people with several locations. */
export const ShiftDetailsHeader = ({
  startTimestamp,
  endTimestamp,
  endTimeEstimated,
  isFinished,
  locationId,
  multiLocationSchedulingProps,
}: Props) => {
  const { colors } = useAppTheme();
  // Mutes the day, both times and the arrow together once the shift is over.
  const color = isFinished ? colors.textMuted : colors.text;
  // Falsy when badges are switched off or there is none for the location. If the shift isn't
  // finished either, the whole line is left out, as an empty one would still add the header's gap
  // of 8.
  const badge =
    multiLocationSchedulingProps?.shouldShowLocationBadges &&
    multiLocationSchedulingProps.getBadgePropsForLocation?.(locationId);
  return (
    <View style={styles.header}>
      {(badge || isFinished) && (
        <View style={styles.row}>
          {badge && <Badge size="large" {...badge} />}
          {isFinished && <Chip icon="check">{t("Finished")}</Chip>}
        </View>
      )}
      <Heading variant="h6" numberOfLines={2} style={{ color }}>
        {formatTimestamp(startTimestamp, SCHEDULE_FORMATS.LONG_DAY)}
      </Heading>
      <View style={styles.row}>
        <Text variant="h4" style={{ color }}>
          {formatTimestamp(startTimestamp, SCHEDULE_FORMATS.TIME)}
        </Text>
        <Icon name="arrow-right-thin" size={30} color={color} />
        <Text variant="h4" style={{ color }}>
          {getFormattedEndTime(endTimestamp, endTimeEstimated, false)}
        </Text>
      </View>
    </View>
  );
};

/**
 * Wrapping lets the end time move to a second line when large text doesn't fit beside the start.
 */
const styles = StyleSheet.create({
  header: { gap: 8 },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 8 },
});
