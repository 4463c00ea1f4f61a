import { type ReactNode, useState } from "react";
import { useSelector } from "react-redux";
import { Kept } from "../../components/Kept";
import { OwnerContext } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

interface Props {
  /** Stands in its place while nobody is signed in. */
  readonly locked: ReactNode;
  /** Stands in its place for everybody, such as while there is no connection. */
  readonly unavailable?: ReactNode;
  readonly children: ReactNode;
}

/** Keeps an area for whoever is signed in: when they are back they find what they had begun, and nobody else sees it. */
export const OwnArea = ({ locked, unavailable, children }: Props) => {
  const personId = useSelector(selectAuthedPersonId);
  const [ownerId, setOwnerId] = useState(personId);
  if (personId !== undefined && personId !== ownerId) setOwnerId(personId);
  return (
    <Kept key={ownerId} isOpen={personId !== undefined && !unavailable} closed={unavailable || locked}>
      {ownerId !== undefined && <OwnerContext value={ownerId}>{children}</OwnerContext>}
    </Kept>
  );
};
