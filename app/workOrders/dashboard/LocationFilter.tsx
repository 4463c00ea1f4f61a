/*
 * Offers the active locations as a dashboard filter. The query's nodes become options, which serve
 * both the label and the drawer behind the chip, and applied ids go to the parent as locationIds
 * alone.
 */
import { graphql } from "react-relay";
import { t } from "../../core/translator";
import { getConnectionNodes, useQuery } from "../../graphql/client";
import type { LocationFilterQuery } from "./__generated__/LocationFilterQuery.graphql";
import { FilterChip } from "./FilterChip";
import type { UpdateFilters } from "./filters";
import { getSelectionText, toOption } from "./options";

const query = graphql`
  query LocationFilterQuery($filter: LocationsFilter, $sortOrder: OrderLocationsInput) {
    allLocations(filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          id
          name
        }
      }
    }
  }
`;

interface Props {
  readonly selected: readonly string[];
  readonly onUpdate: UpdateFilters;
}

export const LocationFilter = ({ selected, onUpdate }: Props) => {
  // The result is passed on whole as well, because the chip needs its loading, error and retry to
  // decide whether it can be pressed and what a press does.
  const result = useQuery<LocationFilterQuery>(
    query,
    { filter: { isActive: true }, sortOrder: { orderBy: "NAME", orderDirection: "ASC" } },
    { online: true },
  );
  const options = getConnectionNodes(result.data?.allLocations).map(toOption);
  return (
    <FilterChip
      title={t("Locations")}
      label={getSelectionText(options, selected, {
        all: t("All locations"),
        // For three chosen locations this reads "(3) Locations".
        getCount: (selectedCount) => t("(%{selectedCount}) Locations", { selectedCount }),
      })}
      options={options}
      selected={selected}
      query={result}
      onApply={(locationIds) => onUpdate({ locationIds })}
    />
  );
};
