import { type ReactNode, useContext, useState } from "react";
import { UnsavedContext, usePathIfKnown } from "../router";
import { Resting } from "./Resting";
import { useUnsaved } from "./useUnsaved";

interface Props {
  readonly isOpen: boolean;
  /** Drawn in place of the hidden children. */
  readonly closed: ReactNode;
  readonly children: ReactNode;
}

/** Hides a part of the screen for a while, such as without a connection, and keeps what somebody has begun there. */
export const Kept = ({ isOpen, closed, children }: Props) => {
  const unsaved = useContext(UnsavedContext);
  const [wasOpen, setWasOpen] = useState(isOpen);
  const path = usePathIfKnown() ?? "";
  /** The path at which something unsaved was hidden. */
  const [heldAt, setHeldAt] = useState<string | null>(null);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    setHeldAt(!isOpen && unsaved.isThere() ? path : null);
  } else if (heldAt !== null && heldAt !== path) {
    // A form that was still being saved when it was hidden leads away once that is done.
    setHeldAt(null);
  }
  // The forms in a hidden `Activity` ask nobody before they are lost, so this does it for them.
  useUnsaved(heldAt !== null);
  return (
    <>
      {!isOpen && closed}
      <Resting isOpen={isOpen}>{children}</Resting>
    </>
  );
};
