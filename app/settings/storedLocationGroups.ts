import { groupBy } from "../core/records/groupBy";
import type { LocationCredentials } from "../state/auth/storedLocations";

type NamedLocation = Pick<LocationCredentials, "locationId" | "locationName" | "companyName">;

interface CompanyLocations<Location> {
  /** The company's name. */
  readonly title: string;
  readonly data: readonly Location[];
}

/** The device's locations whose own or company's name holds the text, by company. */
export const getStoredLocationsGrouped = <Location extends NamedLocation>(
  storedLocations: readonly Location[],
  searchText = "",
): readonly CompanyLocations<Location>[] => {
  const found = storedLocations.filter(
    ({ locationName, companyName }) => locationName.includes(searchText) || companyName.includes(searchText),
  );
  return [...groupBy(found, ({ companyName }) => companyName)]
    .map(([title, data]) => ({ title, data }))
    .toSorted((one, other) => (one.title < other.title ? -1 : 1));
};
