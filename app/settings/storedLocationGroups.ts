import { groupBy } from "../core/records/groupBy";
import { simplifyText } from "../core/text/search";
import type { LocationCredentials } from "../state/auth/storedLocations";

type NamedLocation = Pick<LocationCredentials, "locationId" | "locationName" | "companyName">;

interface CompanyLocations<Location> {
  /** Name of the company. */
  readonly title: string;
  readonly data: readonly Location[];
}

/** Finds the device's locations by a part of their own or their company's name, and groups them by company. */
export const getStoredLocationsGrouped = <Location extends NamedLocation>(
  storedLocations: readonly Location[],
  searchText = "",
): readonly CompanyLocations<Location>[] => {
  const wanted = simplifyText(searchText);
  const found = storedLocations.filter(({ locationName, companyName }) =>
    [locationName, companyName].some((name) => simplifyText(name).includes(wanted)),
  );
  return [...groupBy(found, ({ companyName }) => companyName)]
    .map(([title, data]) => ({ title, data }))
    .toSorted((one, other) => (one.title < other.title ? -1 : 1));
};
