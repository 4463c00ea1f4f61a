import { type ReactNode, useContext, useEffectEvent, useLayoutEffect, useState } from "react";
import { useSelector } from "react-redux";
import { Kept } from "../../components/Kept";
import { atSignOut, getPresent } from "../../components/portal/atSignOut";
import { OwnedBy } from "../../components/portal/Portal";
import { UnsavedContext } from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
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
  const personId = useSelector(selectAuthedPersonId);
  const [owner, setOwner] = useState(getPresent);
  const unsaved = useContext(UnsavedContext);
  const setAside = useContext(SetAsideContext);
  const follow = useEffectEvent(() => {
    const present = getPresent();
    if (owner) {
      const becomes = atSignOut({ owner, hasBegun: unsaved.isThere, isWaiting: false });
      if (becomes === "stays") return;
      if (becomes === "waits") return setAside({ ...owner, title }, start);
      if (!present) onSignOut?.();
    }
    if (present || !locked) setOwner(present);
  });
  // An effect, since a screen out of sight has none: it stays with its person.
  // oxlint-disable-next-line react/set-state-in-effect
  useLayoutEffect(() => follow(), [personId]);
  if (!locked) return <OwnedBy owner={owner}>{children}</OwnedBy>;
  const isOpen = personId !== undefined && personId === owner?.personId && !unavailable;
  return (
    <>
      {/* For whoever is there, so it isn't part of what is kept. */}
      {!isOpen && (unavailable || frame(locked))}
      <OwnedBy owner={owner}>
        <Kept key={owner?.personId} isOpen={isOpen} closed={null}>
          {owner && children}
        </Kept>
      </OwnedBy>
    </>
  );
};
