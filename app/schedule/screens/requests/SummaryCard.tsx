/*
 * Sums up in one card what a trade does to a person's week: the change in hours, the projected
 * total and a warning if that total breaks the weekly limit. The figures come ready from the
 * caller, and isOverWeeklyLimitHours alone picks between the plain and the warning look.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../../components";
import type { Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { PersonAvatar } from "../../../people/PersonAvatar";
import { CARD_RADIUS } from "../../components/cardSheet";
import type { RequestPerson } from "../../components/MultiUserAvatar";
import { isOverWeeklyLimitHours } from "../../model/companyRules";

/** A name such as "Ana R." */
const formatEmployeeName = ({ firstName, lastName }: Named): string =>
  `${firstName ?? ""} ${(lastName ?? "").charAt(0).toUpperCase()}.`;

interface Props {
  readonly employee: RequestPerson;
  readonly projectedHours: number;
  /**
   * Signed. A gain of 8 gets its plus here and reads "+8 hrs", a loss of 8 brings its own minus,
   * and 0 stays bare.
   */
  readonly hoursToGainOrLose: number;
  readonly maxWeeklyHours: number | null | undefined;
}

/** How a trade changes somebody's week. */
export const SummaryCard = ({ employee, projectedHours, hoursToGainOrLose, maxWeeklyHours }: Props) => {
  const { colors } = useAppTheme();
  // Ana Ruiz becomes "Ana R.". The group's label uses the same short name, so two people who share
  // it get equal labels.
  const name = formatEmployeeName(employee);
  // Made before the branch because both looks show the same sentence; the warning adds its reason
  // on a line below.
  const projected = t("%{projectedHours} projected", { projectedHours });
  return (
    <View
      role="group"
      aria-label={t("%{name}'s summary card", { name })}
      style={[styles.card, { backgroundColor: colors.gray100 }]}
    >
      <View style={styles.row}>
        <Text variant="subtitle1" style={styles.name}>
          {name}
        </Text>
        <PersonAvatar person={employee} size={40} />
      </View>
      <Text variant="h5">
        {t("%{hoursToGainOrLose} hrs", {
          hoursToGainOrLose: hoursToGainOrLose > 0 ? `+${hoursToGainOrLose}` : hoursToGainOrLose,
        })}
      </Text>
      {isOverWeeklyLimitHours({ projectedHours, maxWeeklyHours }) ? (
        <View>
          <View style={styles.row}>
            <Icon name="alert" size={16} color={colors.orange700} />
            <Text variant="subtitle2" style={{ color: colors.orange700 }}>
              {projected}
            </Text>
          </View>
          <Text variant="subtitle2" style={{ color: colors.orange700 }}>
            {t("(Exceeds weekly limit)")}
          </Text>
        </View>
      ) : (
        <Text>{projected}</Text>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  card: { flex: 1, minWidth: 0, gap: 4, padding: 16, borderRadius: CARD_RADIUS },
  row: { flexDirection: "row", alignItems: "center", gap: 4 },
  name: { flex: 1 },
});
