/*
 * Draws the card of a shift's request from a status that getRequestStatus has already worked out.
 * Two tables turn the status's tone and actions into icon, colours and buttons, and a pressed
 * button only reports its action to the parent. WeekHours is a part of the card that shows when
 * the status asks for it.
 */
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import {
  type AppTheme,
  Button,
  type ButtonType,
  Icon,
  type IconName,
  Text,
  useAppTheme,
} from "../../../components";
import { fromSeconds } from "../../../core/time";
import { startOfWeek } from "../../../core/time/calendar";
import { t } from "../../../core/translator";
import { CARD_RADIUS } from "../../components/cardSheet";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { formatTimestamp, SCHEDULE_FORMATS } from "../../model/dates";
import type { FormattedShift } from "../../model/records";
import type { RequestAction, ShiftRequestStatus } from "./getRequestStatus";

/**
 * Has an entry for each tone, so a tone added to ShiftRequestStatus fails to compile until it gets
 * a look here. Colours are keys of the theme and become real colours only at render.
 */
const TONES: Readonly<
  Record<ShiftRequestStatus["tone"], { icon: IconName; color: keyof AppTheme["colors"] }>
> = {
  open: { icon: "plus", color: "green600" },
  undecided: { icon: "clock", color: "orange600" },
  approved: { icon: "thumb-up", color: "green600" },
  refused: { icon: "thumb-down", color: "red500" },
};

/**
 * The texts are functions so that they are translated at each render, not once when the module
 * loads. A red button is also drawn outlined, so changing a colour here can change the button's
 * style too.
 */
const BUTTONS: Readonly<Record<RequestAction, { text: () => string; color: ButtonType }>> = {
  cancelDrop: { text: () => t("Cancel drop"), color: "red" },
  pickUp: { text: () => t("Pick up shift"), color: "blue" },
  cancelPickup: { text: () => t("Cancel pickup"), color: "red" },
  reviewTrade: { text: () => t("Review"), color: "blue" },
  cancelTrade: { text: () => t("Cancel trade"), color: "red" },
};

interface Props {
  readonly shift: FormattedShift;
  readonly status: ShiftRequestStatus;
  /**
   * Gets the action of the pressed button. The card itself changes nothing.
   */
  readonly onPress: (action: RequestAction) => void;
}

/** The request for a shift: what was asked for, its status, and what the person can do about it. */
export const RequestStatus = ({ shift, status, onPress }: Props) => {
  const { colors } = useAppTheme();
  // The one colour is used for both the border and the icon.
  const { icon, color } = TONES[status.tone];
  return (
    <View style={[styles.card, { borderColor: colors[color] as string }]}>
      <View style={styles.row}>
        <Icon name={icon} size={28} color={colors[color] as string} />
        <Text variant="h6" style={styles.fill}>
          {status.title}
        </Text>
      </View>
      <Text variant="subtitle1" style={{ color: colors.textMuted }}>
        {status.content}
      </Text>
      {status.reason != null && <Text>{t("Reason: %{reasonText}", { reasonText: status.reason })}</Text>}
      {status.showsHours && <WeekHours shift={shift} />}
      {status.actions.length > 0 && (
        <View style={styles.row}>
          {status.actions.map((action) => (
            <Button
              key={action}
              type={BUTTONS[action].color}
              outlined={BUTTONS[action].color === "red"}
              onPress={() => onPress(action)}
              style={styles.fill}
            >
              {BUTTONS[action].text()}
            </Button>
          ))}
        </View>
      )}
    </View>
  );
};

/** The person's hours in the week of the shift, without it and with it. */
export const WeekHours = ({ shift }: Pick<Props, "shift">) => {
  const { colors } = useAppTheme();
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  const { currentHours, projectedHours, startTimestamp } = shift;
  // Only null and undefined hide the hours. Zero is a real value: somebody with 0 hours now and 4
  // after the pickup sees both lines. The check stands below the hooks, since React needs them to
  // run in the same order on each render.
  if (currentHours == null || projectedHours == null) return null;
  // Where weeks start on Monday, a Sunday shift belongs to the week that began six days before.
  // The result goes back to seconds, the unit of startTimestamp.
  const firstDay = startOfWeek(fromSeconds(startTimestamp), weekStartsOn).unix();
  return (
    <View>
      <Text style={[styles.underlined, { color: colors.textMuted }]}>
        {t("Week of %{startOfWeek}", { startOfWeek: formatTimestamp(firstDay, SCHEDULE_FORMATS.SPOKEN_DAY) })}
      </Text>
      <Text>
        {t(
          { one: "Current hours: %{count} hr", other: "Current hours: %{count} hrs" },
          { count: currentHours },
        )}
      </Text>
      <Text>
        {t(
          { one: "Hours after Pickup: %{count} hr", other: "Hours after Pickup: %{count} hrs" },
          { count: projectedHours },
        )}
      </Text>
    </View>
  );
};

/**
 * With fill, the title takes the rest of its row beside the icon, and two buttons, such as review
 * and cancel, share theirs.
 */
const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderWidth: 2, borderRadius: CARD_RADIUS },
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 12 },
  fill: { flex: 1 },
  underlined: { textDecorationLine: "underline" },
});
