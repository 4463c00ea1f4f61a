import { tryToLowerCase } from "../text/text";

export const SORT_ORDERS = { ASCENDING: "asc", DESCENDING: "desc" } as const;
export type SortOrder = (typeof SORT_ORDERS)[keyof typeof SORT_ORDERS];

type SortValue = string | number | null | undefined;

const sortable = (value: SortValue): string | number | null => tryToLowerCase(value) ?? null;

/** Compares texts by their code units, without regard to case. What is absent comes first. */
export const getComparator =
  <Item>(accessor: (item: Item) => SortValue, order: SortOrder = SORT_ORDERS.ASCENDING) =>
  (one: Item, other: Item): number => {
    const [first, second] = [sortable(accessor(one)), sortable(accessor(other))];
    if (first === second) return 0;
    const isBefore = first === null || (second !== null && first < second);
    return isBefore === (order === SORT_ORDERS.ASCENDING) ? -1 : 1;
  };
