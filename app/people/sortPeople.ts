/*
 * Sorts a copy of the people by one text of both names, such as "Ruiz,Ana" or, by first name,
 * "Ana,Ruiz". The second name decides where the first is equal.
 */
import { getComparator, SORT_ORDERS, type SortOrder } from "../core/records/comparator";
import type { Named } from "../core/text/names";

export const sortPeople = <Person extends Named>({
  people,
  sortByLastName = true,
  sortDirection = SORT_ORDERS.ASCENDING,
}: {
  readonly people: readonly Person[];
  readonly sortByLastName?: boolean;
  readonly sortDirection?: SortOrder;
}): readonly Person[] =>
  people.toSorted(
    getComparator(({ firstName, lastName }) => {
      const names = [(lastName ?? "").trim(), (firstName ?? "").trim()];
      return (sortByLastName ? names : names.toReversed()).join(",");
    }, sortDirection),
  );
