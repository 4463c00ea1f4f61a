/*
 * Writes one punch as a line of text. A finished punch shows its start, end and duration, and an
 * open one shows its start and either the break or the time since clocking in.
 */
import { Text, useAppTheme } from "../../components";
import { useCurrent } from "../../components/useCurrent";
import { inTextLanguage, inZone, nowInSeconds, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { t } from "../../core/translator";
import { displayHoursInHoursAndMinutesFormat } from "../rules/durations";
import { type CardPunch, displayHoursInDecimalFormat } from "./cardDays";

interface Props extends CardPunch {
  readonly timezone: string | null;
}

/** The start and end of one punch. */
export const PunchLine = ({ clockIn, clockOut, isOnBreak, duration, timezone }: Props) => {
  const { colors } = useAppTheme();
  const timeOf = (seconds: number) => inTextLanguage(inZone(seconds, timezone));
  const start = timeOf(clockIn);
  const clockInStr = start.format("h:mm A");
  // Without an end there is no duration to show yet. A break goes before the running time, so the
  // two don't appear together.
  if (clockOut === null)
    return (
      <Text variant="body2">
        {clockInStr}
        {isOnBreak ? (
          <Text variant="body2" style={{ color: colors.yellow800 }}>
            {` ${t("(On Break, Unpaid)")}`}
          </Text>
        ) : (
          <SinceClockIn clockIn={clockIn} />
        )}
      </Text>
    );
  const end = timeOf(clockOut);
  // The date is added when the punch ends on another calendar day in this time zone, as in "10:00
  // PM to 6:00 AM Mar 8".
  const text = t("%{clockInStr} to %{clockOutStr}%{dateText}", {
    clockInStr,
    clockOutStr: end.format("h:mm A"),
    dateText: end.isSame(start, "day") ? "" : ` ${end.format("MMM D")}`,
  });
  return <Text variant="body2">{`${text} (${displayHoursInHoursAndMinutesFormat(duration)})`}</Text>;
};

/**
 * A component of its own, since a hook can't be called conditionally and only a running punch
 * needs the timer. Breaks are not taken off here: from 8:00 to 12:15 it shows 4.25.
 */
const SinceClockIn = ({ clockIn }: Pick<Props, "clockIn">) => {
  const { colors } = useAppTheme();
  const hours = useCurrent(
    () => displayHoursInDecimalFormat(nowInSeconds() - clockIn),
    ONE_MINUTE_IN_SECONDS * 1000,
  );
  return (
    <Text variant="body2" style={{ color: colors.green700 }}>
      {` (${t("Clocked IN")} ${hours})`}
    </Text>
  );
};
