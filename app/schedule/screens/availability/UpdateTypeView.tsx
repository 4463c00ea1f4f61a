/*
 * Offers two kinds of change, a new week or an exception, and leads to the first step of the one
 * chosen. `FlowStep` supplies the flow state, which this step passes on unchanged as router state.
 * The choice itself lives in the component and shows in the flow only through the route that comes
 * next. Going back opens the overview.
 */
import { useState } from "react";
import { ScrollView } from "react-native";
import { SpecialSelectGroup } from "../../../components/SpecialSelectGroup";
import { t } from "../../../core/translator";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { FlowStep } from "./FlowStep";
import { StepFrame } from "./StepFrame";
import { useOpenOverview } from "./useOpenOverview";

/** The step that follows each choice. */
const { AVAILABILITY_START_DATE: WEEKLY, AVAILABILITY_EXCEPTION_FREQUENCY: EXCEPTION } = SCHEDULING_ROUTES;

/** The first step: whether somebody wants other hours from now on, or only every so many weeks. */
const UpdateTypeView = () => <FlowStep>{(flow) => <UpdateType flow={flow} />}</FlowStep>;

const UpdateType = ({ flow }: { readonly flow: AvailabilityFlowState }) => {
  const { pushRight } = useAnimatedRouter();
  const openOverview = useOpenOverview();
  // Holds the route itself rather than a separate name for the choice, so the button can push
  // `next` as it is. A route is selected from the start, so the button has a target even if nobody
  // touches the options.
  const [next, setNext] = useState<typeof WEEKLY | typeof EXCEPTION>(WEEKLY);
  return (
    <StepFrame
      title={t("Update availability")}
      onBack={openOverview}
      onButtonPress={() => pushRight(next, { state: flow })}
    >
      <ScrollView>
        <ScheduleContentWrapper isStep>
          <SpecialSelectGroup
            accessibilityLabel={t("What do you want to update?")}
            title={t("What do you want to update?")}
            value={next}
            onValueChange={setNext}
            items={[
              {
                value: WEEKLY,
                icon: "calendar-clock",
                label: t("Weekly availability"),
                description: t("The hours at which you can work each week."),
              },
              {
                value: EXCEPTION,
                icon: "calendar",
                label: t("Exception"),
                description: t("Other hours on some days, such as every second Friday."),
              },
            ]}
          />
        </ScheduleContentWrapper>
      </ScrollView>
    </StepFrame>
  );
};

export default UpdateTypeView;
