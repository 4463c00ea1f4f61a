import { useState } from "react";
import { useSelector } from "react-redux";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { selectRelayLocationId } from "../../../state/auth/deviceAuth";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { getChosenPlaces } from "../../timeOff/locations";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";

/**
 * For which of their locations somebody's new hours are. What is changed stays where it was, and without the flag nobody is
 * asked: then all hours are for the present location.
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
    /** Of a `LocationSelector`, which shows nothing where there is nothing to choose. */
    selector: { userSchedulingLocations, selected, onChange: setChosen },
    /** For the server. */
    input: isAsked && getChosenPlaces(userSchedulingLocations, selected, currentLocationId),
  };
};
