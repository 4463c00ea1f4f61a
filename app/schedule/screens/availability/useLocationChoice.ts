import { useState } from "react";
import { useSelector } from "react-redux";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { selectRelayLocationId } from "../../../state/auth/deviceAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { getChosenPlaces } from "../../timeOff/locations";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";

/**
 * Lets people choose the locations for their new hours. Changed hours stay where they were. Without the flag nobody is
 * asked, and hours are for the present location.
 */
export const useLocationChoice = ({ isEditFlow = false, proxyModeForPersonId }: AvailabilityFlowState) => {
  const isAsked = isFlagEnabled("SCHEDULING_MULTI_LOCATION_AVAILABILITIES") && !isEditFlow;
  const currentLocationId = useSelector(selectRelayLocationId);
  const { userSchedulingLocations, loadingMultiLocation } = useMultiLocationScheduling(proxyModeForPersonId, {
    skip: !isAsked,
  });
  const [chosen, setChosen] = useState<readonly string[] | null>(null);
  const selected = chosen ?? userSchedulingLocations.map(({ id }) => id);
  return {
    isLoading: loadingMultiLocation,
    /** For `LocationSelector`, which shows nothing where there is nothing to choose. */
    selector: { userSchedulingLocations, selected, onChange: setChosen },
    /** The choice in the form that the server takes. */
    input: isAsked && getChosenPlaces(userSchedulingLocations, selected, currentLocationId),
  };
};
