/*
 * Lists how each location answered a request for time off, with the reasons of those that refuse.
 * If at least one grants it, a button offers to go on with just those. The drawer gives its result
 * when it closes: the ids of the granting locations after a confirmation, a cancellation
 * otherwise.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type PopupProps, Text, useAppTheme } from "../../components";
import { BottomActionButton } from "../../components/BottomActionButton";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { TIME_OFF_REFUSALS as CODES, type LocationStatus } from "../timeOff/locations";

interface Props extends PopupProps<readonly string[]> {
  readonly locationStatuses: readonly LocationStatus[];
}

/**
 * Holds functions and not texts, so that each is translated when it is shown and not when the
 * module loads.
 */
const EXPLANATIONS: Readonly<Record<string, () => string>> = {
  [CODES.ERROR_DAILY_TIMEOFF_LIMIT_EXCEEDED]: () => t("Too many people are off on one of these days."),
  [CODES.ERROR_INSUFFICIENT_ADVANCE_NOTICE]: () => t("It has to be requested earlier."),
  [CODES.ERROR_TIMEOFF_BLOCKED_DATE]: () => t("Nobody gets time off on one of these days."),
  [CODES.ERROR_TIMEOFF_NOT_ALLOWED]: () => t("Time off is not given there."),
};

/**
 * A code without an entry gets the general sentence, so a new code from the server still shows
 * something readable.
 */
const explain = (code: string): string => EXPLANATIONS[code]?.() ?? t("Time off is not possible there.");

/**
 * Tells which locations refuse the time off, and why. Completes with those that grant it, if the person wants to go on
 * with them.
 */
export const MultiLocationErrorDrawer = ({
  locationStatuses,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { colors } = useAppTheme();
  // Remembers how the drawer came to be closed, since the same onClose handles a confirmation and
  // a dismissal.
  const [isConfirmed, setIsConfirmed] = useState(false);
  // Null alone means that the location grants the time off. An empty list of codes would count as
  // a refusal, here as well as in the rows below.
  const possible = locationStatuses.filter(({ errorCodes }) => errorCodes === null);
  const confirm = () => {
    // Confirming doesn't complete at once. It notes the decision and asks the drawer to close, and
    // onClose then reads the note to choose between complete and cancel. Closing from the header
    // skips the note and so cancels.
    setIsConfirmed(true);
    requestClose();
  };
  return (
    <Drawer
      visible={open}
      onClose={() => (isConfirmed ? complete(possible.map(({ location }) => location.id)) : cancel())}
    >
      <Drawer.Header
        title={possible.length > 0 ? t("Not possible everywhere") : t("Time off is not possible")}
        onClose={requestClose}
      />
      <Drawer.Content style={styles.rows}>
        {locationStatuses.map(({ location, errorCodes }, index) => (
          <View key={index} style={styles.row}>
            <Icon
              name={errorCodes ? "alert-circle-outline" : "check-circle-outline"}
              color={errorCodes ? colors.error : colors.secondary}
            />
            <View style={styles.texts}>
              <Text variant="subtitle1">{location.name}</Text>
              {errorCodes ? (
                errorCodes.map((code) => <Text key={code}>{explain(code)}</Text>)
              ) : (
                <Text>{t("Time off is possible.")}</Text>
              )}
            </View>
          </View>
        ))}
      </Drawer.Content>
      {possible.length > 0 && (
        <BottomActionButton buttonText={t("Request it where it is possible")} onPress={confirm} />
      )}
    </Drawer>
  );
};

const styles = StyleSheet.create({
  rows: { gap: 16 },
  row: { flexDirection: "row", gap: 12 },
  texts: { flex: 1 },
});
