/*
 * Connects the shared `TimesStep` to the exception flow and shows the chosen week frequency above
 * the hours. In both directions the state comes from `TimesStep` and not from the incoming `flow`,
 * so edited hours can also travel back to the frequency step.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import { exceptionWeekFrequencyToString } from "../../availability/texts";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { FlowStep } from "./FlowStep";
import { TimesStep } from "./TimesStep";

/** The step in which people set the hours of an exception. */
const ExceptionTimesView = () => {
  const { colors } = useAppTheme();
  const { pushLeft, pushRight } = useAnimatedRouter();
  // `FlowStep` calls the function below only when there is flow state, so `flow` is present here.
  // Its single fields may still be missing, hence the empty week and the 2 weeks as fallbacks.
  return (
    <FlowStep>
      {(flow) => (
        <TimesStep
          flow={flow}
          initialWeek={flow.weekAvailability ?? []}
          title={t("Set exception times")}
          onBack={(state) => pushLeft(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_FREQUENCY, { state })}
          onContinue={(state) =>
            pushRight(
              // An exception in force changes from today on, so there is no day to choose.
              flow.isCurrentException
                ? SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_REVIEW
                : SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_START_DATE,
              { state },
            )
          }
        >
          <View style={styles.frequency}>
            <Icon name="calendar-clock" color={colors.primary} />
            <Text variant="subtitle1">
              {t("Every %{numWeeks}", {
                numWeeks: exceptionWeekFrequencyToString(flow.exceptionWeekFrequency ?? 2),
              })}
            </Text>
          </View>
        </TimesStep>
      )}
    </FlowStep>
  );
};

const styles = StyleSheet.create({ frequency: { flexDirection: "row", alignItems: "center", gap: 12 } });

export default ExceptionTimesView;
