/*
 * Shows the step for the hours of a week, filled from the flow state that `FlowStep` hands down.
 * The week already edited in this flow comes first, then the person's present week, and only
 * without both is a new one set up. Both ways out pass on the state that `TimesStep` reports, so
 * edits survive going back.
 */
import { useSelector } from "react-redux";
import { t } from "../../../core/translator";
import { setUpWeekAvailability } from "../../availability/week";
import { getStoreWeekStartsOn } from "../../model/companyRules";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { FlowStep } from "./FlowStep";
import { TimesStep } from "./TimesStep";

/** The step in which people set the hours of a new week. */
const TimesView = () => {
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  const { pushLeft, pushRight } = useAnimatedRouter();
  return (
    <FlowStep>
      {(flow) => (
        <TimesStep
          flow={flow}
          initialWeek={
            flow.weekAvailability ??
            flow.currentWeekAvailability ??
            setUpWeekAvailability({ dayStartHour: flow.dayStartHour, weekStartsOn })
          }
          title={t("Update available times")}
          onBack={(state) => pushLeft(SCHEDULING_ROUTES.AVAILABILITY_START_DATE, { state })}
          onContinue={(state) => pushRight(SCHEDULING_ROUTES.AVAILABILITY_REVIEW, { state })}
        />
      )}
    </FlowStep>
  );
};

export default TimesView;
