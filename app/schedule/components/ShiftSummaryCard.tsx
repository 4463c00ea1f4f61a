/*
 * Draws one shift as a card that can be pressed if the caller gives onPress. Three helpers decide
 * what it shows: getShiftLook gives colors, border, status text and icon, getShiftDetails gives
 * the list of details, and the optional location functions give a badge. The component puts these
 * together and holds no state of its own.
 */
import { Fragment } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { getIconForeground, Text, Touchable, useAppTheme } from "../../components";
import { Badge } from "../../components/Badge";
import { Earmark } from "../../components/Earmark";
import { formatTimestamp, getFormattedEndTime, SCHEDULE_FORMATS, timestampToShortDate } from "../model/dates";
import type { FormattedShift } from "../model/records";
import type { MultiLocationScheduling } from "../useMultiLocationScheduling";
import { CARD_RADIUS } from "./cardSheet";
import { Pipe } from "./Pipe";
import { getShiftDetails, type ShiftSummaryCardDetails } from "./shiftDetails";
import { getShiftLook } from "./shiftLooks";

export { ShiftSummaryCardDetails } from "./shiftDetails";

interface Props {
  readonly shift: FormattedShift;
  readonly detailsToShow: Readonly<Partial<Record<ShiftSummaryCardDetails, boolean>>>;
  /** The name of whoever works the shift. */
  readonly assignee?: string;
  /** For lists with shifts of several days. */
  readonly showDate?: boolean;
  /** For people who work at several locations. */
  readonly multiLocationSchedulingProps?: Pick<
    MultiLocationScheduling,
    "getBadgePropsForLocation" | "shouldShowLocationBadges"
  >;
  /**
   * Without it the card is a plain View, so it doesn't react to touches.
   */
  readonly onPress?: () => void;
  readonly containerStyle?: StyleProp<ViewStyle>;
}

/** A shift in a list: when it is, what it is, and how it concerns the person who looks at it. */
export const ShiftSummaryCard = ({
  shift,
  detailsToShow,
  assignee,
  showDate = false,
  multiLocationSchedulingProps,
  onPress,
  containerStyle,
}: Props) => {
  const theme = useAppTheme();
  const look = getShiftLook(shift, theme);
  // Ends up falsy when no location functions are passed, when badges are switched off or when the
  // function has nothing for this location. The badge is drawn, and its props are spread, only for
  // a truthy value.
  const badge =
    multiLocationSchedulingProps?.shouldShowLocationBadges &&
    multiLocationSchedulingProps.getBadgePropsForLocation?.(shift.location?.id);
  const color = look.isOver ? theme.colors.textMuted : theme.colors.text;
  // Each detail also serves as the React key of its fragment, so the texts in this list have to
  // differ from each other.
  const details = getShiftDetails(shift, detailsToShow, assignee);
  // Later styles win: containerStyle comes last, so a caller can override even the colors of the
  // look. The extra padding on the right is added only with an icon, because the earmark needs
  // that room.
  const card = [
    styles.card,
    look.isDashed && styles.dashed,
    look.iconName && styles.besideEarmark,
    { borderColor: look.borderColor, backgroundColor: look.backgroundColor },
    containerStyle,
  ];
  // Kept apart because its place depends on showDate: with a date it stands on a line of its own
  // below, without one it takes the date's place beside the badge.
  const time = (
    <Text variant="h6" style={{ color }}>
      {formatTimestamp(shift.startTimestamp, SCHEDULE_FORMATS.TIME)} –{" "}
      {getFormattedEndTime(shift.endTimestamp, shift.endTimeEstimated, false)}
    </Text>
  );
  const content = (
    <>
      <View style={styles.top}>
        {showDate ? (
          <Text variant="subtitle1" style={{ color }}>
            {timestampToShortDate(shift.startTimestamp, true)}
          </Text>
        ) : (
          time
        )}
        {badge && <Badge size="small" {...badge} />}
      </View>
      {showDate && time}
      {details.length > 0 && (
        <Text style={{ color }}>
          {details.map((detail, index) => (
            <Fragment key={detail}>
              {index > 0 && LINE_CAN_END}
              {detail}
              {index < details.length - 1 && (
                <>
                  {STAYS_WITH_DETAIL}
                  <Pipe />
                </>
              )}
            </Fragment>
          ))}
        </Text>
      )}
      {look.text !== undefined && (
        <Text variant="subtitle2" style={{ color: look.textColor }}>
          {look.text}
        </Text>
      )}
      {look.iconName && (
        <Earmark
          iconName={look.iconName}
          backgroundColor={look.borderColor}
          iconColor={getIconForeground(look.borderColor)}
        />
      )}
    </>
  );
  // The same styles and content go into either wrapper, so the two kinds of card look alike in a
  // list.
  if (!onPress) return <View style={card}>{content}</View>;
  return (
    <Touchable onPress={onPress} style={card}>
      {content}
    </Touchable>
  );
};

// Both keep separators away from the beginning of a line.
const STAYS_WITH_DETAIL = "\u00A0";
/**
 * A zero-width space, put before every detail but the first. Two details become the first one, a
 * no-break space, the pipe, this character and the second one, so a line can break after the pipe
 * but not before it.
 */
const LINE_CAN_END = "\u200B";

/**
 * The dashed style changes only the border's style; its width and color come from the card style
 * and the look.
 */
const styles = StyleSheet.create({
  card: {
    gap: 4,
    padding: 14,
    overflow: "hidden",
    borderWidth: 2,
    borderRadius: CARD_RADIUS,
  },
  dashed: { borderStyle: "dashed" },
  besideEarmark: { paddingRight: 58 },
  top: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 8,
  },
});
