/*
 * Joins statistics to people by id and puts the rows in the order a table asks for. sortPeople
 * first sorts by a single value column, then splits that result by whether people are clocked in,
 * so the second step has to keep the order of the first. flipDirection gives the direction that
 * follows the present one.
 */
import { getComparator, SORT_ORDERS, type SortOrder } from "../../core/records/comparator";
import { getFullName, type Named } from "../../core/text/names";
import type { AssignedItems } from "./assignedItems";
import { isClockedIn } from "./punchState";
import type { ClockedPerson } from "./types";

/** By the person's global id. */
interface Statistics {
  readonly assignedItems: Readonly<Record<string, AssignedItems>>;
}

export const mergePeopleStats = <Person extends { readonly id: string }>(
  people: readonly Person[],
  { assignedItems: statistics }: Statistics,
): readonly (Person & AssignedItems)[] =>
  people.map((person) => {
    // Without an entry the person stays the very same object, with no figures added.
    const entry = statistics[person.id];
    return entry
      ? { ...person, assignedItems: entry.assignedItems, assignedTime: entry.assignedTime }
      : person;
  });

type Row = Named & AssignedItems & ClockedPerson;

const sortValues = {
  fullName: getFullName,
  assignedItems: ({ assignedItems }: Row) => assignedItems,
  // People without anything due come after all others.
  assignedTime: ({ assignedTime }: Row) => assignedTime ?? Number.POSITIVE_INFINITY,
} as const;

export type PeopleColumn = keyof typeof sortValues | "isClockedIn";

/** People are sorted by one column, and by whether they are clocked in in addition. */
export type PeopleOrder = { readonly [Column in PeopleColumn]?: SortOrder };

const COLUMNS = Object.keys(sortValues) as readonly (keyof typeof sortValues)[];

export const sortPeople = <Person extends Row>(
  people: readonly Person[],
  order: PeopleOrder,
): readonly Person[] => {
  // If several columns have a direction, the first in sortValues wins. A key that is present but
  // undefined is skipped.
  const column = COLUMNS.find((name) => order[name]);
  const sorted = column ? people.toSorted(getComparator<Row>(sortValues[column], order[column])) : people;
  if (!order.isClockedIn) return sorted;
  // Filtering keeps the order of the rows, so each part stays sorted by the column.
  const parts = [sorted.filter(isClockedIn), sorted.filter((person) => !isClockedIn(person))];
  // Descending swaps the parts, not the rows in them: bo, cy, al with only cy out becomes cy, bo,
  // al.
  return (order.isClockedIn === SORT_ORDERS.DESCENDING ? parts.toReversed() : parts).flat();
};

/** A column that wasn't sorted starts ascending. */
export const flipDirection = (direction?: SortOrder): SortOrder =>
  direction === SORT_ORDERS.ASCENDING ? SORT_ORDERS.DESCENDING : SORT_ORDERS.ASCENDING;

export const getIconName = (direction?: SortOrder) =>
  direction === SORT_ORDERS.ASCENDING ? "arrow-down" : "arrow-up";
