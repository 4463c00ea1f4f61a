/*
 * Shows who is signed in, lets them choose a pay period of the past year, and hands that period to
 * TimeclockReport, which reads and shows the hours. The state holds just the id of the period. The
 * periods themselves are worked out anew from the company settings and the clock on each render,
 * so a timecard that stays open moves on when a new period begins.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import {
  type AppTheme,
  Icon,
  layoutMetrics,
  ROWS_COLUMN,
  Text,
  Touchable,
  useDynamicStyleSheet,
  usePromisePortal,
} from "../../components";
import { SingleSelectDrawer } from "../../components/SelectDrawer";
import { useCurrent } from "../../components/useCurrent";
import { nowInSeconds, ONE_DAY_IN_SECONDS, ONE_MINUTE_IN_SECONDS } from "../../core/time";
import { timeUtils } from "../../core/time/locationTime";
import { t } from "../../core/translator";
import { PersonAvatar } from "../../people/PersonAvatar";
import { selectSettings } from "../../state/settings/companySettings";
import { payPeriods } from "./payPeriods";
import { TimeclockReport } from "./TimeclockReport";

const ONE_YEAR = 365 * ONE_DAY_IN_SECONDS;

/** The hours of the signed-in person, one pay period at a time. */
export const Timecard = () => {
  const styles = useDynamicStyleSheet(sheet);
  const { authedPerson, authedPersonFullName } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const settings = useSelector(selectSettings);
  // An id and not the period itself. Under id 1 another period is found once the next one has
  // begun, so whoever has chosen nothing moves on with it.
  const [periodId, setPeriodId] = useState(1);
  // Where the company has set neither, days begin at midnight and weeks on day 0. The same object
  // goes to the periods and to the report, so both divide time alike.
  const company = {
    ...settings,
    dayStartHour: settings.dayStartHour ?? 0,
    weekStartsOn: settings.weekStartsOn ?? 0,
  };
  // Looks at the day again each minute, since another pay period may have begun.
  useCurrent(() => timeUtils(company).getDay(nowInSeconds()), ONE_MINUTE_IN_SECONDS * 1000);
  // Read on each render and after the hook above, whose redraw would otherwise change nothing.
  const now = nowInSeconds();
  const periods = payPeriods(company, now, now - ONE_YEAR);
  // The chosen id may be missing after the settings have changed. The first period then takes its
  // place.
  const period = periods.find(({ id }) => id === periodId) ?? periods[0];
  // This has to stay below the hooks, which React needs to run in the same order on each render.
  if (!period) return null;

  // A period without a text of its own is the one for companies that have no pay periods.
  const nameOf = ({ value }: typeof period) => value || t("Last 30 Days");
  const choose = async () => {
    const { data: choice } = await showPortalAsync(SingleSelectDrawer<number>, {
      title: t("Pay period"),
      options: periods.map((each) => ({ value: each.id, label: nameOf(each) })),
      selected: period.id,
    });
    // Closing the drawer without a choice gives no data, and the period stays.
    if (choice) setPeriodId(choice.value);
  };
  // The key makes a new report for each period, so one that is opened starts with its own scroll
  // position. With a single period there is nothing to choose, so the button is disabled and has
  // no arrow.
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <PersonAvatar person={authedPerson} size={48} />
        <View style={styles.texts}>
          <Text variant="subtitle1" numberOfLines={1}>
            {authedPersonFullName}
          </Text>
          <Touchable
            aria-label={`${t("Pay period")}: ${nameOf(period)}`}
            aria-haspopup="dialog"
            disabled={periods.length === 1}
            onPress={() => void choose()}
            style={styles.period}
          >
            <Text style={styles.name}>{nameOf(period)}</Text>
            {periods.length > 1 && <Icon name="chevron-down" />}
          </Touchable>
        </View>
      </View>
      <TimeclockReport key={period.firstDay} period={period} company={company} />
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    card: { flex: 1, ...ROWS_COLUMN, backgroundColor: colors.surface },
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    texts: { flex: 1 },
    name: { flexShrink: 1 },
    period: { minHeight: layoutMetrics.touchTarget, flexDirection: "row", alignItems: "center", gap: 8 },
  });
