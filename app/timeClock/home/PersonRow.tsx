/*
 * Draws one person's row: picture, name, assigned items, time and, with a time clock, the badge.
 * The table passes ready texts, from which the row builds both what is seen and one spoken label.
 * The same content goes into a pressable or a plain group, depending on whether there is an
 * onPress. The height comes from getRowHeight, which the table uses too, so the two can't drift
 * apart.
 */
import { memo } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import {
  type AppTheme,
  FOCUS_RING_INSIDE,
  Icon,
  layoutMetrics,
  Text,
  Touchable,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
  useTranslationListener,
} from "../../components";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { type formatAssignedItems, OVERDUE_COLOR } from "../rules/assignedItems";
import { columns, ROW_GAP, ROW_PADDING, twoLines } from "./columns";
import { type ClockStatus, InOutBadge } from "./InOutBadge";
import type { ClockPerson } from "./usePeople";

const THUMBNAIL_SIZE = 40;
/**
 * The picture with a gap above and below. The place of the touch area over the picture is worked
 * out from this as well.
 */
const LINE_HEIGHT = THUMBNAIL_SIZE + 2 * ROW_GAP;

/** The same for everybody, so that a long list knows where each row is. */
export const getRowHeight = (hasTwoLines: boolean): number =>
  hasTwoLines ? LINE_HEIGHT + typography.body1.lineHeight + ROW_GAP : LINE_HEIGHT;

interface Props extends Pick<ClockPerson, "id" | "firstName" | "lastName" | "profilePic"> {
  readonly name: string;
  readonly assignedItems: string;
  readonly assignedTime: string;
  /**
   * The second entry of what formatAssignedItems returns: the name of a theme colour, looked up in
   * colors when the row is drawn.
   */
  readonly assignedColor: ReturnType<typeof formatAssignedItems>[1];
  /** Null on devices without a time clock. */
  readonly status: ClockStatus | null;
  readonly isNarrow: boolean;
  /** The name has one of its own. */
  readonly hasTwoLines: boolean;
  /**
   * Takes the id, so that one function can serve all rows. A closure for each row would be new at
   * each drawing and defeat the memo.
   */
  readonly onPress?: (id: string) => void;
  readonly onPressThumbnail: (id: string) => void;
}

const getStatusText = (status: ClockStatus): string => {
  if (status === "out") return t("clocked out");
  return status === "in" ? t("clocked in") : t("on a break");
};

/**
 * Lateness has no prop of its own and is read from the colour. Whoever changes how overdue items
 * are coloured also changes the icon and the spoken label.
 */
const checkIsLate = ({ assignedColor }: Props): boolean => assignedColor === OVERDUE_COLOR;

/** Says in words what the colours mean. */
const getLabel = (props: Props): string => {
  const { name, status, assignedItems, assignedTime: time } = props;
  // Empty parts drop out before joining. With the name "Sam", status "in", items "3" and no time,
  // the result is "Sam, clocked in, assigned items: 3". A null status leaves out the clock part.
  return [
    name,
    status && getStatusText(status),
    assignedItems && t("assigned items: %{assignedItems}", { assignedItems }),
    time && (checkIsLate(props) ? t("late for %{time}", { time }) : t("due in %{time}", { time })),
  ]
    .filter(Boolean)
    .join(", ");
};

const Row = (props: Props) => {
  const { id, name, profilePic, assignedItems, assignedTime, assignedColor, status } = props;
  const { isNarrow, hasTwoLines, onPress } = props;
  // The texts from t aren't props, so memo alone wouldn't draw the row again for another language.
  useTranslationListener();
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  // Shared by items and time, so both have the same colour, and digits of equal width line up from
  // row to row.
  const figure = [styles.figure, { color: colors[assignedColor] }];
  const label = getLabel(props);
  const content = (
    <>
      <View style={[columns.fullName, styles.name, hasTwoLines && twoLines.fullName]}>
        <PersonAvatar person={props} size={THUMBNAIL_SIZE} />
        <Text variant="subtitle1" numberOfLines={isNarrow && !hasTwoLines ? 2 : 1} style={styles.text}>
          {name}
        </Text>
      </View>
      <Text numberOfLines={1} style={[columns.assignedItems, figure]}>
        {assignedItems}
      </Text>
      <View style={[columns.assignedTime, styles.time]}>
        {checkIsLate(props) && (
          <Icon
            name="clock-alert-outline"
            size={16}
            color={colors[assignedColor]}
            accessibilityLabel={t("Late")}
            style={styles.late}
          />
        )}
        <Text style={[styles.text, figure]}>{assignedTime}</Text>
      </View>
      {status && (
        <View style={columns.isClockedIn}>
          <InOutBadge status={status} isNarrow={isNarrow} />
        </View>
      )}
    </>
  );
  const personStyle = [styles.person, hasTwoLines && twoLines.row];
  // The touch area for the photo is a sibling after the row's button, not a child. So it lies on
  // top, and a tap on it opens the picture without also choosing the person. It is there only if
  // there is a picture.
  return (
    <View style={[styles.row, { height: getRowHeight(hasTwoLines) }]}>
      {onPress ? (
        <Pressable
          role="button"
          aria-label={label}
          onPress={() => onPress(id)}
          style={({ pressed }) => [personStyle, pressed && styles.pressed]}
        >
          {content}
        </Pressable>
      ) : (
        <View role="group" aria-label={label} style={personStyle}>
          {content}
        </View>
      )}
      {profilePic && (
        <Touchable
          aria-label={t("Photo of %{name}", { name })}
          onPress={() => props.onPressThumbnail(id)}
          style={styles.thumbnail}
        />
      )}
    </View>
  );
};

/** Gets only what it shows of the person, so that a punch draws one row again and not all. */
export const PersonRow = memo(Row);

/**
 * The touch area is centred on the picture, whatever the two sizes are. With a touch target of 48,
 * for example, left would be ROW_PADDING - 4, so the area would reach 4 beyond the 40 wide picture
 * on either side. Its top uses LINE_HEIGHT and not the row's full height, so it stays on the first
 * line when there are two.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderColor: colors.divider,
    },
    person: {
      flex: 1,
      flexDirection: "row",
      alignItems: "center",
      gap: ROW_GAP,
      paddingHorizontal: ROW_PADDING,
      ...FOCUS_RING_INSIDE,
    },
    pressed: { backgroundColor: colors.gray100 },
    name: { flexDirection: "row", alignItems: "center", gap: 8 },
    text: { flexShrink: 1 },
    figure: { fontVariant: ["tabular-nums"] },
    time: { flexDirection: "row", alignItems: "center" },
    // Stands before the column, so that times stay below each other and a phone has room for long ones.
    late: { position: "absolute", right: "100%", marginRight: 4 },
    // Lies over the picture.
    thumbnail: {
      position: "absolute",
      top: (LINE_HEIGHT - layoutMetrics.touchTarget) / 2,
      left: ROW_PADDING + (THUMBNAIL_SIZE - layoutMetrics.touchTarget) / 2,
      width: layoutMetrics.touchTarget,
      height: layoutMetrics.touchTarget,
    },
  });
