/** Names a field, or one inside it: "assignedPerson.firstName". */
type KeyPath = string;

interface Search<Item> {
  readonly array?: readonly Item[];
  readonly search?: string;
  readonly keys?: readonly KeyPath[];
}

export interface SortKey {
  readonly name: KeyPath;
  readonly direction?: "asc" | "desc";
}

/** Text in lower case, whatever else as it is, and the empty text for nothing. */
export function getKey({ key, obj = {} }: { readonly key: KeyPath; readonly obj?: unknown }): unknown {
  // A null or undefined part is carried through the rest of the path, so "place.city" on an item
  // without a place gives undefined instead of throwing.
  const value = key
    .split(".")
    .reduce<unknown>(
      (part, name) => (part as Readonly<Record<string, unknown>> | null | undefined)?.[name],
      obj,
    );
  // Only null and undefined become the empty text; 0 and false stay, which lets numbers sort as
  // numbers.
  return typeof value === "string" ? value.toLowerCase() : (value ?? "");
}

export function matchSearch({
  keys = [],
  obj = {},
  search,
}: {
  readonly keys?: readonly KeyPath[];
  readonly obj?: unknown;
  readonly search?: string;
}): boolean {
  // Without a search text or without keys there is nothing to narrow by, so the item matches.
  if (!search || keys.length === 0) return true;
  const wanted = search.toLowerCase();
  return keys.some((key) => {
    const value = getKey({ key, obj });
    return typeof value === "string" && value.includes(wanted);
  });
}

/**
 * An empty search hands back the given array itself, not a copy.
 */
export const filter = <Item>({ array = [], keys = [], search = "" }: Search<Item>): readonly Item[] =>
  search === "" ? array : array.filter((obj) => matchSearch({ keys, obj, search }));

/**
 * Text is ordered by its character codes, not by the rules of a language; getKey has already put
 * it in lower case.
 */
const compare = (a: unknown, b: unknown): number =>
  a === b ? 0 : (a as string | number) < (b as string | number) ? -1 : 1;

/** By the first key, then by the next. What is equal in all of them keeps its order. */
export const sort = <Item>({
  array = [],
  keys = [],
}: {
  readonly array?: readonly Item[];
  readonly keys?: readonly SortKey[];
}): readonly Item[] =>
  array.toSorted((a, b) => {
    for (const { name: key, direction } of keys) {
      const order = compare(getKey({ key, obj: a }), getKey({ key, obj: b }));
      // The first key that differs decides, and "desc" turns round that key alone.
      if (order !== 0) return direction === "desc" ? -order : order;
    }
    // toSorted is stable, so a 0 leaves tied items in their given order.
    return 0;
  });

/**
 * Filters first, so that only the matches get sorted. Options left undefined fall back to the
 * defaults of filter and sort.
 */
export const sortAndFilter = <Item>({
  array,
  search,
  searchKeys,
  sortKeys,
}: {
  readonly array?: readonly Item[];
  readonly search?: string;
  readonly searchKeys?: readonly KeyPath[];
  readonly sortKeys?: readonly SortKey[];
}): readonly Item[] => sort({ array: filter({ array, search, keys: searchKeys }), keys: sortKeys });
