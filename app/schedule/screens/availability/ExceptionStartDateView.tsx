/*
 * Connects the shared `StartDateStep` to the exception flow, between the times and the review. It
 * passes the exception's weekdays and week frequency as the repetition, with 2 weeks when the flow
 * has none. Going back hands over the flow as it came in, so a day picked here is kept only by
 * continuing.
 */
import { t } from "../../../core/translator";
import { getExceptionDaysFromWeekAvailability } from "../../availability/week";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { FlowStep } from "./FlowStep";
import { StartDateStep } from "./StartDateStep";

/** The step in which people choose the first day of an exception. */
const ExceptionStartDateView = () => {
  const { pushLeft, pushRight } = useAnimatedRouter();
  return (
    <FlowStep>
      {(flow) => (
        <StartDateStep
          flow={flow}
          title={t("Set start date")}
          onBack={() => pushLeft(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_TIMES, { state: flow })}
          onContinue={(state) => pushRight(SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_REVIEW, { state })}
          repetition={{
            days: getExceptionDaysFromWeekAvailability(flow.weekAvailability ?? []),
            frequency: flow.exceptionWeekFrequency ?? 2,
            type: "weeks",
          }}
        />
      )}
    </FlowStep>
  );
};

export default ExceptionStartDateView;
