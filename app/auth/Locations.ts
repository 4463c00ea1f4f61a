import { graphql } from "react-relay";
import { toGlobalId } from "../core/globalId";
import { getCurrentModeInput } from "../graphql/client/currentMode";
import { onlineEnvironment } from "../graphql/client/environments";
import { fetchQueryData } from "../graphql/client/fetchQueryData";
import type { NamedLocation } from "../state/auth/storedLocations";
import type { Locations_online_Query } from "./__generated__/Locations_online_Query.graphql";

const locationsQuery = graphql`
  query Locations_online_Query($mode: ModeInput!, $filter: LocationsFilter) {
    locations(mode: $mode, filter: $filter) {
      id
      name
    }
  }
`;

/** Asks the server for the present names of these locations. */
export const fetchLocationNames = async (
  locationIds: readonly string[],
): Promise<readonly NamedLocation[]> => {
  const data = await fetchQueryData<Locations_online_Query>(onlineEnvironment, locationsQuery, {
    mode: getCurrentModeInput(),
    filter: { locationIds: locationIds.map((id) => toGlobalId("Location", id)) },
  });
  return (data?.locations ?? []).flatMap((location) =>
    location?.name ? { id: location.id, name: location.name } : [],
  );
};
