/*
 * Picks what stands in place of the rows by the first check that holds: an unanswered request,
 * another error, loading, then an empty day.
 */
import { StyleSheet, View } from "react-native";
import { OfflineState } from "../../../components";
import { LoaderProgressive } from "../../../components/LoaderProgressive";
import { t } from "../../../core/translator";
import { isUnanswered } from "../../../http/isUnanswered";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";

interface Props {
  readonly error: unknown;
  readonly loading: boolean;
  readonly noShifts?: boolean;
  readonly retry: () => void;
}

export const CalendarViewEmptyState = ({ error, loading, noShifts = false, retry }: Props) => {
  // This has to come before the general error check, which would catch the same error and show the
  // other caption.
  if (isUnanswered(error))
    return <OfflineState caption={t("This shows as soon as there is a connection.")} onRetry={retry} />;
  if (error) {
    return (
      <SomethingWentWrong
        caption={t("Unable to display the shifts for this day due to an issue loading the calendar data.")}
        showIcon={false}
        retry={retry}
      />
    );
  }
  // Loading is tested before noShifts because ShiftRows sets noShifts whenever it has no rows. In
  // the other order, a first load would claim that the day is empty.
  if (loading) {
    return (
      <View style={styles.fill}>
        <View style={styles.above} />
        <LoaderProgressive firstLoadMessage={t("It's taking longer than expected to load the calendar")} />
      </View>
    );
  }
  if (!noShifts) return null;
  return (
    <SomethingWentWrong
      header={t("No shifts")}
      caption={t("There are no shifts for this day.")}
      showIcon={false}
    />
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 }, above: { height: "30%" } });
