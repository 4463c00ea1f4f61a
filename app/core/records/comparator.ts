import { tryToLowerCase } from "../text/text";

export const SORT_ORDERS = { ASCENDING: "asc", DESCENDING: "desc" } as const;
export type SortOrder = (typeof SORT_ORDERS)[keyof typeof SORT_ORDERS];

type SortValue = string | number | null | undefined;

const sortable = (value: SortValue): string | number | null => tryToLowerCase(value) ?? null;

/**
 * Compares texts by their code units, without regard to case. What is absent comes first; a number and a word are equal.
 */
export const getComparator =
  <Item>(accessor: (item: Item) => SortValue, order: SortOrder = SORT_ORDERS.ASCENDING) =>
  (one: Item, other: Item): number => {
    const [first, second] = [sortable(accessor(one)), sortable(accessor(other))];
    const isBefore = second !== null && (first === null || first < second);
    const isAfter = first !== null && (second === null || first > second);
    if (isBefore === isAfter) return 0;
    return isBefore === (order === SORT_ORDERS.ASCENDING) ? -1 : 1;
  };
