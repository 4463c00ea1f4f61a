import { type ReactNode, useContext, useEffectEvent, useLayoutEffect, useState } from "react";
import { useSelector, useStore } from "react-redux";
import { Kept } from "../../components/Kept";
import { KeptContext, OwnerContext } from "../../components/portal/Portal";
import type { State } from "../../core/store/state";
import { getFullName } from "../../core/text/names";
import { UnsavedContext } from "../../router";
import { selectAuthedPerson, selectAuthedPersonId } from "../../state/auth/personAuth";
import { SetAsideContext } from "./Screens";

interface Props {
  /** Tells its person later where they have left something unsaved. */
  readonly title: string;
  /** Stands in its place while nobody is signed in. Without it, all use the page, and whoever signs in there goes on with it. */
  readonly locked?: ReactNode;
  /** The page around what stands in its place. */
  readonly frame?: (content: ReactNode) => ReactNode;
  /** Stands in its place for everybody, such as while there is no connection. */
  readonly unavailable?: ReactNode;
  /** Where others begin while its person's screen waits. Without it, each finds the same page. */
  readonly start?: string;
  /** Called when its person is signed out with nothing unsaved. */
  readonly onSignOut?: () => void;
  readonly children: ReactNode;
}

/**
 * Keeps an area or a page for whoever is signed in. If they are signed out with something unsaved, the whole screen waits
 * for them, and others get one of their own.
 */
export const OwnArea = ({
  title,
  locked,
  frame = (content) => content,
  unavailable,
  start,
  onSignOut,
  children,
}: Props) => {
  const store = useStore<State>();
  const personId = useSelector(selectAuthedPersonId);
  const [owner, setOwner] = useState(() => selectAuthedPerson(store.getState()));
  const unsaved = useContext(UnsavedContext);
  const setAside = useContext(SetAsideContext);
  const follow = useEffectEvent(() => {
    // A screen that comes back has not been drawn yet for the person who is back.
    const person = selectAuthedPerson(store.getState());
    if (person.id === owner.id) return;
    if (owner.id !== undefined && unsaved.isThere())
      return setAside({ personId: owner.id, name: getFullName(owner), title }, start);
    if (person.id === undefined) onSignOut?.();
    if (person.id !== undefined || !locked) setOwner(person);
  });
  // An effect, since a screen out of sight has none: it stays with its person.
  // oxlint-disable-next-line react/set-state-in-effect
  useLayoutEffect(() => follow(), [personId]);
  if (!locked) return <KeptContext value>{children}</KeptContext>;
  return (
    <KeptContext value>
      <Kept
        key={owner.id}
        isOpen={personId !== undefined && personId === owner.id && !unavailable}
        closed={unavailable || frame(locked)}
      >
        {owner.id !== undefined && <OwnerContext value={owner.id}>{children}</OwnerContext>}
      </Kept>
    </KeptContext>
  );
};
