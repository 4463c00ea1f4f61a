import { getComparator, type SortOrder } from "../../../core/records/comparator";
import { getFullName, type Named } from "../../../core/text/names";

interface Person extends Named {
  readonly id: string;
  readonly points?: number | null;
}

export type Ranked<Somebody> = Somebody & { readonly rank: number };

/** Nobody shares a rank: of people with the same points, the one whom the server sends first is ahead. */
export const rank = <Somebody extends Person>(people: readonly Somebody[]): readonly Ranked<Somebody>[] =>
  people
    .toSorted((a, b) => (b.points ?? 0) - (a.points ?? 0))
    .map((person, at) => ({ ...person, rank: at + 1 }));

export const order = <Somebody extends Person>(
  ranked: readonly Somebody[],
  orderBy: string,
  direction: SortOrder,
): readonly Somebody[] =>
  ranked.toSorted(
    getComparator(
      (person: Somebody) => (orderBy === "name" ? getFullName(person) : (person.points ?? 0)),
      direction,
    ),
  );
