/*
 * Draws one request as a row that can be pressed, with the pictures of its people on the left and
 * the texts beside them. Texts, colours and the badge arrive ready from the caller; the row only
 * arranges them. The time since the request was sent stands at the end of the title's line.
 */
import { StyleSheet, View } from "react-native";
import { FOCUS_RING_INSIDE, type IconName, Text, Touchable, useAppTheme } from "../../components";
import { TimeSince } from "../../components/TimeSince";
import { MultiUserAvatar, type RequestPerson } from "./MultiUserAvatar";

interface Props {
  readonly title: string;
  readonly subtitle: string;
  readonly subtitleColor: string;
  /** Each on a line of its own. */
  readonly timeFrames: readonly string[];
  /**
   * Only null and undefined leave the time out; a timestamp of 0 would be shown.
   */
  readonly submitTimestamp?: number | null;
  /**
   * Missing people may be in the list. They are removed before the pictures are drawn, since the
   * number of people decides the layout there: two people and a null get the layout for two.
   */
  readonly requestPersons: readonly (RequestPerson | null | undefined)[];
  readonly badgeIconName?: IconName;
  readonly badgeIconBackgroundColor?: string;
  readonly onPress: () => void;
}

/** A row in a list of requests: who asks, for what and when, and how it stands. */
export const RequestItem = ({
  title,
  subtitle,
  subtitleColor,
  timeFrames,
  submitTimestamp,
  requestPersons,
  badgeIconName,
  badgeIconBackgroundColor,
  onPress,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <Touchable activeOpacity={1} onPress={onPress} style={styles.row}>
      <MultiUserAvatar
        avatarPersons={requestPersons.filter((person) => person != null)}
        badgeIconName={badgeIconName}
        badgeIconBackgroundColor={badgeIconBackgroundColor}
      />
      <View style={[styles.texts, { borderBottomColor: colors.gray300 }]}>
        <View style={styles.top}>
          <Text variant="subtitle1" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          {submitTimestamp != null && (
            <TimeSince timestamp={submitTimestamp} style={{ color: colors.textMuted }} />
          )}
        </View>
        <Text style={{ color: subtitleColor }}>{subtitle}</Text>
        {timeFrames.map((timeFrame, index) => (
          <Text key={`${timeFrame} ${index}`}>{timeFrame}</Text>
        ))}
      </View>
    </Touchable>
  );
};

/**
 * The line between rows belongs to the texts and not to the row, so it starts to the right of the
 * pictures. The row's focus ring is drawn inside its edges.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 14, paddingTop: 12, paddingHorizontal: 16, ...FOCUS_RING_INSIDE },
  texts: { flex: 1, minWidth: 0, paddingBottom: 12, borderBottomWidth: 1 },
  top: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flex: 1 },
});
