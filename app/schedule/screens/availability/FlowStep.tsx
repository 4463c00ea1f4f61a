import { Fragment, type ReactNode, useEffect } from "react";
import { useSelector } from "react-redux";
import { selectSettings } from "../../../state/settings/companySettings";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { determineOverviewUrl } from "../../availability/requests";
import { getDayStartHour } from "../../model/companyRules";
import { useAnimatedRouter } from "../../router";

interface Props {
  readonly children: (flow: AvailabilityFlowState) => ReactNode;
}

/** Draws a step anew each time it is opened, with what the steps before it have settled. */
export const FlowStep = ({ children }: Props) => {
  const { location, pushUp } = useAnimatedRouter();
  const settings = useSelector(selectSettings);
  const flow = location.state as Partial<AvailabilityFlowState> | undefined;
  // A link leads into the middle of nothing.
  const isLost = !flow;
  useEffect(() => {
    if (isLost) pushUp(determineOverviewUrl(undefined));
  }, [isLost, pushUp]);
  return (
    flow && (
      <Fragment key={location.key}>
        {children({ dayStartHour: getDayStartHour(settings.dayStartHour), ...flow })}
      </Fragment>
    )
  );
};
