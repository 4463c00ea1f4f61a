import { Activity, memo, type ReactNode } from "react";

interface Props {
  readonly isOpen: boolean;
  readonly children: ReactNode;
}

/** Hides its children while it isn't open. They keep what was begun there, and their effects rest. */
export const Resting = ({ isOpen, children }: Props) => (
  <Activity mode={isOpen ? "visible" : "hidden"}>
    <Still isOpen={isOpen}>{children}</Still>
  </Activity>
);

/** Keeps what it has drawn while it is hidden, since a sign-out also takes away the rights on which its screens rest. */
const Still = memo(
  ({ children }: Props) => children,
  (_before, { isOpen }) => !isOpen,
);
