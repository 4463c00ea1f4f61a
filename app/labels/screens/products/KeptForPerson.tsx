import { type ReactNode, useContext, useEffectEvent, useLayoutEffect, useRef } from "react";
import { useSelector, useStore } from "react-redux";
import { SetAsideContext } from "../../../auth/components/Screens";
import { KeptContext } from "../../../components/portal/Portal";
import type { State } from "../../../core/store/state";
import { getFullName } from "../../../core/text/names";
import { UnsavedContext } from "../../../router";
import { selectAuthedPerson, selectAuthedPersonId } from "../../../state/auth/personAuth";

interface Props {
  /** Tells its person later where they have left something. */
  readonly title: string;
  readonly children: ReactNode;
}

/**
 * A page that people also use without a sign-in: whoever signs in there goes on with it. What they have entered waits for
 * them when they are signed out, and others find a page of their own.
 */
export const KeptForPerson = ({ title, children }: Props) => {
  const store = useStore<State>();
  const personId = useSelector(selectAuthedPersonId);
  const owner = useRef(selectAuthedPerson(store.getState()));
  const unsaved = useContext(UnsavedContext);
  const setAside = useContext(SetAsideContext);
  const follow = useEffectEvent(() => {
    const { current: left } = owner;
    // A page that comes back has not been drawn yet for the person who is back.
    const person = selectAuthedPerson(store.getState());
    if (left.id !== undefined && left.id !== person.id && unsaved.isThere())
      setAside({ personId: left.id, name: getFullName(left), title });
    else owner.current = person;
  });
  useLayoutEffect(() => follow(), [personId]);
  return <KeptContext value>{children}</KeptContext>;
};
