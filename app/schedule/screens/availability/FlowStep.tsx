import { Fragment, type ReactNode, useEffect } from "react";
import { useSelector } from "react-redux";
import { useUnsaved } from "../../../components/useUnsaved";
import { selectSettings } from "../../../state/settings/companySettings";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { determineOverviewUrl } from "../../availability/requests";
import { getDayStartHour } from "../../model/companyRules";
import { useAnimatedRouter } from "../../router";

interface Props {
  readonly children: (flow: AvailabilityFlowState) => ReactNode;
}

/**
 * The frame of a step. It begins anew each time it is opened, with what the steps before it have settled, and asks
 * before somebody loses changed hours.
 */
export const FlowStep = ({ children }: Props) => {
  const { location, pushUp } = useAnimatedRouter();
  const settings = useSelector(selectSettings);
  const flow = location.state as Partial<AvailabilityFlowState> | undefined;
  useUnsaved(flow?.isChanged === true);
  // Without the steps before it, as when a link has opened the step, the overview is the place to begin.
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
