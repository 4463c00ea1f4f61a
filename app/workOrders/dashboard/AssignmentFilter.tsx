/*
 * Offers the active people as a dashboard filter, together with a choice for work orders that
 * nobody has. The drawer knows just one flat list of ids, whereas the filters keep people and the
 * unassigned flag apart. This component therefore merges the two on the way into the chip and
 * splits them again when a choice is applied.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { getConnectionNodes, useQuery } from "../../graphql/client";
import type { AssignmentFilter_Query } from "./__generated__/AssignmentFilter_Query.graphql";
import { FilterChip } from "./FilterChip";
import type { UpdateFilters } from "./filters";
import { getSelectionText } from "./options";

const query = graphql`
  query AssignmentFilter_Query($filter: PeopleFilter, $sortOrder: OrderPeopleInput) {
    allWorkOrderPeople(filter: $filter, sortOrder: $sortOrder) {
      edges {
        node {
          id
          firstName
          lastName
        }
      }
    }
  }
`;

/**
 * Stands among the person ids in the drawer but is no person. It must be taken out before the ids
 * reach assignedPersonIds: applying ["unassigned", "p1"] gives assignedPersonIds ["p1"] and
 * includeUnassigned true.
 */
const UNASSIGNED = "unassigned";

interface Props {
  readonly selected: readonly string[];
  readonly includeUnassigned: boolean;
  readonly onUpdate: UpdateFilters;
}

export const AssignmentFilter = ({ selected, includeUnassigned, onUpdate }: Props) => {
  const { authedPersonId } = useAuth();
  const result = useQuery<AssignmentFilter_Query>(
    query,
    { filter: { isActive: true }, sortOrder: { orderBy: "firstName", orderDirection: "ASC" } },
    { online: true },
  );
  const people = getConnectionNodes(result.data?.allWorkOrderPeople).map((person) => ({
    id: person.id,
    label: getFullName(person),
  }));
  // Holds just when the signed-in person is the single one chosen; with a second person the
  // general text is used.
  const isMine = selected.length === 1 && selected[0] === authedPersonId;
  const text = getSelectionText(people, selected, {
    all: t("All people"),
    getCount: (selectedCount) => t("(%{selectedCount}) People", { selectedCount }),
  });
  return (
    <FilterChip
      title={t("Assign to")}
      label={isMine ? t("Assigned to Me") : text}
      options={people}
      selected={includeUnassigned ? [...selected, UNASSIGNED] : selected}
      firstOption={{ id: UNASSIGNED, label: t("Unassigned") }}
      query={result}
      onApply={(ids) =>
        onUpdate({
          assignedPersonIds: ids.filter((id) => id !== UNASSIGNED),
          includeUnassigned: ids.includes(UNASSIGNED),
        })
      }
    />
  );
};
