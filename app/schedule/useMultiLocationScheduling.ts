import { useMemo } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useQuery } from "../graphql/client";
import { selectLocationId, selectLocationName, selectRelayLocationId } from "../state/auth/deviceAuth";
import { selectAuthedPersonId } from "../state/auth/personAuth";
import type { useMultiLocationScheduling_Query } from "./__generated__/useMultiLocationScheduling_Query.graphql";
import {
  getLocationBadge,
  listSchedulingLocations,
  type LocationBadge,
  type SchedulingLocation,
} from "./model/locationBadges";

const query = graphql`
  query useMultiLocationScheduling_Query($id: ID!, $filter: SchedulingLocationsFilter) {
    person(id: $id) {
      id
      schedulingLocations(filter: $filter) {
        id
        name
      }
    }
  }
`;

export interface MultiLocationScheduling {
  readonly userSchedulingLocations: readonly SchedulingLocation[];
  /** Missing until the locations are known. */
  readonly getBadgePropsForLocation?: (locationId: string | null | undefined) => LocationBadge | undefined;
  readonly shouldShowLocationBadges: boolean;
  readonly loadingMultiLocation: boolean;
}

/**
 * The locations at which the signed-in person can be scheduled, each with a colour. For another person, only those
 * whose schedule the signed-in one makes.
 */
export const useMultiLocationScheduling = (
  proxyModeForPersonId?: string | null,
  { skip = false } = {},
): MultiLocationScheduling => {
  const ownId = useSelector(selectAuthedPersonId);
  const currentId = useSelector(selectRelayLocationId);
  const currentName = useSelector(selectLocationName);
  const hasLocation = useSelector(selectLocationId) !== null;
  const id = proxyModeForPersonId || ownId;
  const { data, loading } = useQuery<useMultiLocationScheduling_Query>(
    query,
    { id: id ?? "", filter: { schedulingAdminOnly: !!proxyModeForPersonId } },
    { online: true, skip: skip || !id },
  );

  return useMemo(() => {
    if (!data) {
      return {
        userSchedulingLocations: [],
        shouldShowLocationBadges: false,
        loadingMultiLocation: loading,
      };
    }
    const current = hasLocation ? { id: currentId, name: currentName } : null;
    const locations = listSchedulingLocations(data.person?.schedulingLocations ?? [], current);
    return {
      userSchedulingLocations: locations,
      getBadgePropsForLocation: (locationId) => getLocationBadge(locations, locationId),
      shouldShowLocationBadges: locations.length > 1,
      loadingMultiLocation: false,
    };
  }, [data, loading, hasLocation, currentId, currentName]);
};
