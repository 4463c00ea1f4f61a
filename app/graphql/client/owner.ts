import { createContext, useContext, useLayoutEffect, useState } from "react";
import { useSelector } from "react-redux";
import { useIsStillHere } from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * The person for whom an area is kept, with what they have begun there. While they are signed out, the area is hidden,
 * but its queries still read their data.
 */
export const OwnerContext = createContext<string | undefined>(undefined);

/** The person for whom queries are answered: the one for whom the area is kept, or else whoever is signed in. */
export const useOwner = (): string | undefined => {
  const signedInId = useSelector(selectAuthedPersonId);
  return useContext(OwnerContext) ?? signedInId;
};

interface Entered {
  readonly value: unknown;
  readonly isStillHere: () => boolean;
}

/** What people enter on pages of their areas, by person and form. */
const entered = new Map<string, Entered>();
/** What they had entered when somebody else took over. */
const waiting = new Map<string, unknown>();

/** Call when an area changes hands. Whoever has left a page before had saved the entries or agreed to lose them. */
export const keepEntered = (): void => {
  for (const [key, { value, isStillHere }] of entered) if (isStillHere()) waiting.set(key, value);
  entered.clear();
};

/**
 * `useState` for what people enter on a page of an area that is kept for them. When somebody else signs in there, it waits
 * until its person opens the form again. `form` names the form and what it is about. Pop-ups wait by themselves, so in
 * them this is no more than `useState`.
 */
export const useOwnState = <Value>(form: string, start: Value | (() => Value)) => {
  const ownerId = useContext(OwnerContext);
  const key = `${ownerId} ${form}`;
  const [value, setValue] = useState(waiting.has(key) ? (waiting.get(key) as Value) : start);
  const isStillHere = useIsStillHere();
  useLayoutEffect(() => {
    if (ownerId === undefined) return;
    waiting.delete(key);
    entered.set(key, { value, isStillHere });
  });
  return [value, setValue] as const;
};
