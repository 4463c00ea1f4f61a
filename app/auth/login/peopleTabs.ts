import { getComparator, SORT_ORDERS, type SortOrder } from "../../core/records/comparator";
import { type ClockPunch, isPunchClockedIn } from "../../people/punch";
import { sortPeople } from "../../people/sortPeople";
import type { Person } from "../../state/auth/person";

/** The tabs of a sign-in screen that lists people. */
export const TABS = { LAST_IN: "lastIn", CLOCKED_IN: "clockedIn", ALL: "all" } as const;

type LoginPerson = Pick<Person, "firstName" | "lastName" | "lastLoginTimestamp"> & {
  readonly latestClockPunch?: ClockPunch | null;
};

interface PeopleFilter {
  readonly isClockedIn: boolean;
}

/** The first that is set counts. */
interface PeopleOrder {
  readonly byName: SortOrder | null;
  readonly latestClockIn?: typeof SORT_ORDERS.DESCENDING;
  readonly lastLogin: typeof SORT_ORDERS.DESCENDING | null;
}

const { ASCENDING, DESCENDING } = SORT_ORDERS;

export const getSortParams = (
  tab: string,
): { readonly order: PeopleOrder; readonly filter: PeopleFilter } => ({
  order:
    tab === TABS.LAST_IN ? { byName: null, lastLogin: DESCENDING } : { byName: ASCENDING, lastLogin: null },
  filter: { isClockedIn: tab === TABS.CLOCKED_IN },
});

export const filterPeople = <Item extends LoginPerson>(
  people: readonly Item[],
  { isClockedIn }: PeopleFilter,
): readonly Item[] =>
  isClockedIn ? people.filter(({ latestClockPunch }) => isPunchClockedIn(latestClockPunch)) : people;

/** Who never signed in, or never clocked in, comes last. */
export const orderPeople = <Item extends LoginPerson>(
  people: readonly Item[],
  { byName, latestClockIn, lastLogin }: PeopleOrder,
): readonly Item[] => {
  if (byName) return sortPeople({ people, sortDirection: byName });
  if (latestClockIn)
    return people.toSorted(
      getComparator(({ latestClockPunch }) => latestClockPunch?.clockInTimestamp ?? 0, latestClockIn),
    );
  return lastLogin
    ? people.toSorted(getComparator(({ lastLoginTimestamp }) => lastLoginTimestamp ?? 0, lastLogin))
    : people;
};

export const sortLoginPeople = <Item extends LoginPerson>(
  people: readonly Item[],
  filter: PeopleFilter,
  order: PeopleOrder,
): readonly Item[] => orderPeople(filterPeople(people, filter), order);
