import { getContextInfo } from "../../core/context";
import { getFullName } from "../../core/text/names";

/** To whom a pop-up or a page belongs. */
export interface Owner {
  readonly personId: string;
  readonly name: string;
}

/** Whoever is signed in. */
export const getPresent = (): Owner | undefined => {
  const { personId, person } = getContextInfo();
  return personId === null ? undefined : { personId, name: getFullName(person) };
};

/** A pop-up or a page, as far as a sign-out concerns it. */
export interface Opened {
  /** Undefined if it is everybody's. */
  readonly owner: Owner | undefined;
  /** Who has opened it, also if it is everybody's. */
  readonly openerId?: string | undefined;
  /** Something in it isn't saved yet. */
  readonly hasBegun: () => boolean;
  /** It is hidden until its person is back. */
  readonly isWaiting: boolean;
  /** It waits together with the page below it. */
  readonly isAway?: boolean;
}

/** Those of the same person in which something has been begun. */
const getBegun = ({ openerId }: Opened, all: readonly Opened[]): readonly Opened[] =>
  all.filter((other) => other.openerId === openerId && other.hasBegun());

/** Whether nothing has been begun in a pop-up, nor in those above it, whose answer it may need. */
export const isUntouched = (one: Opened, all: readonly Opened[]): boolean =>
  getBegun(one, all.slice(all.indexOf(one))).length === 0;

/**
 * What becomes of a pop-up or a page when somebody is signed out or in. `all` are the open pop-ups, the highest last.
 *
 * What Ana has opened is hers, and stays while she is signed in. When she is signed out:
 *
 * - What she has begun (`useUnsaved`, `useKeptOpen`) waits for her, and others go on as if it weren't there. Her pop-ups below
 *   it wait too, since they may need its answer.
 * - The rest closes, since others may not be allowed to see it.
 * - What concerns whoever is at the device, such as news of a printer, is everybody's (`useIsForAll`) and stays. So does what
 *   was opened while nobody was signed in. If she has begun something only there, her pop-ups below stay for its answer.
 * - What waits does so until she is back, or until a save that was still under way closes it.
 *
 * Pages follow this rule inside `<OwnArea>`. One that was opened while nobody was signed in becomes that of whoever signs in
 * there. Her pop-ups that wait above a page come back with it.
 */
export const atSignOut = (one: Opened, all: readonly Opened[] = [one]): "stays" | "waits" | "closes" => {
  if (one.isAway) return "waits";
  if (!one.owner || one.owner.personId === getContextInfo().personId) return "stays";
  if (one.isWaiting) return "waits";
  if (isUntouched(one, all)) return "closes";
  return getBegun(one, all).some(({ owner }) => owner) ? "waits" : "stays";
};
