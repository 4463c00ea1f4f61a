import { Pressable, StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { fromSeconds, now } from "../../core/time";
import { getNamedRange } from "../../core/time/calendar";
import { type DateRange, getLastDaysRange } from "../../core/time/dateRanges";
import { t } from "../../core/translator";
import { selectSettings } from "../../state/settings/companySettings";
import { ChipRow } from "../ChipRow";
import { Drawer } from "../Drawer";
import { Icon } from "../icon/Icon";
import { usePromisePortal } from "../portal/PromisePortal";
import { Text } from "../Text";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../theme";
import { DateRangeDrawer } from "./DateRangeDrawer";

interface Props {
  // Unix seconds.
  readonly from: number;
  readonly to: number;
  readonly setSelectedDateRange: (from: number, to: number) => void;
}

const DAY = "MMM D, YYYY";

const getRangeText = (from: number, to: number): string => {
  const [first, last] = [fromSeconds(from).format(DAY), fromSeconds(to).format(DAY)];
  return first === last ? first : `${first} - ${last}`;
};

const getQuickRanges = (
  weekStartsOn: number | null,
): readonly { readonly label: string; readonly value: DateRange }[] => [
  { label: t("Today"), value: getLastDaysRange(0) },
  { label: t("This Week"), value: getNamedRange("THIS_WEEK", weekStartsOn) },
  { label: t("Last 7 Days"), value: getLastDaysRange(7) },
  { label: t("This Month"), value: getNamedRange("THIS_MONTH", weekStartsOn) },
  { label: t("Last 30 Days"), value: getLastDaysRange(30) },
  { label: t("Last 60 Days"), value: getLastDaysRange(60) },
  { label: t("Last 90 Days"), value: getLastDaysRange(90) },
];

/** The days that a list of past things shows: seven ranges that people often want, and a calendar. */
export const DateRangeSection = ({ from, to, setSelectedDateRange }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const styles = useDynamicStyleSheet(sheet);
  const { weekStartsOn } = useSelector(selectSettings);
  const [today, endOfToday] = getLastDaysRange(0);
  const choose = async () => {
    const { data } = await showPortalAsync(DateRangeDrawer, {
      startDate: from,
      endDate: to,
      maxStartDate: now().subtract(1, "year").unix(),
      maxEndDate: endOfToday,
    });
    if (data?.[0] !== undefined && data[1] !== undefined) setSelectedDateRange(data[0], data[1]);
  };
  const text = getRangeText(from, to);
  return (
    <Drawer.ContentSection label={t("Date Range")}>
      <Pressable
        role="button"
        aria-label={`${t("Date Range")}: ${text}`}
        onPress={() => void choose()}
        style={styles.box}
      >
        <Text style={styles.text}>{text}</Text>
        <Icon name="calendar-month" color={styles.icon.color} />
      </Pressable>
      <ChipRow
        options={getQuickRanges(weekStartsOn)}
        // A range is chosen when it has the same start. For "Today" the end counts too.
        checkIsSelected={([start]) =>
          start === from && (start !== today || fromSeconds(to).isSame(now(), "day"))
        }
        onChange={([start, end]) => setSelectedDateRange(start, end)}
      />
    </Drawer.ContentSection>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    box: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      marginHorizontal: 16,
      marginBottom: 8,
      paddingHorizontal: 16,
      borderWidth: 1,
      borderRadius: 4,
      borderColor: colors.textMuted,
    },
    text: { flex: 1 },
    icon: { color: colors.textMuted },
  });
