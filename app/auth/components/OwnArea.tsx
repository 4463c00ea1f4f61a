import { type ReactNode, useContext, useEffectEvent, useLayoutEffect, useState } from "react";
import { useSelector } from "react-redux";
import { Button, EmptyState } from "../../components";
import { mayDiscardOf } from "../../components/discardOfOther";
import { Kept } from "../../components/Kept";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { OwnerContext } from "../../graphql/client";
import { UnsavedContext, usePathIfKnown } from "../../router";
import { selectAuthedPerson } from "../../state/auth/personAuth";

interface Props {
  /** Stands in its place while nobody is signed in. */
  readonly locked: ReactNode;
  /** The page around what stands in its place. */
  readonly frame?: (content: ReactNode) => ReactNode;
  /** Stands in its place for everybody, such as while there is no connection. */
  readonly unavailable?: ReactNode;
  readonly children: ReactNode;
}

interface WaitingProps {
  readonly name: string;
  readonly askAgain: () => void;
}

const WaitsForOther = ({ name, askAgain }: WaitingProps) => (
  <EmptyState icon="lock-outline" header={t("%{name} has unsaved work here.", { name })}>
    <Button type="red" outlined onPress={askAgain}>
      {t("Discard")}
    </Button>
  </EmptyState>
);

/**
 * Keeps an area for whoever is signed in: when they are back they find what they had begun, and nobody else sees it. The
 * next person gets the area at once, or after agreeing to discard that.
 */
export const OwnArea = ({ locked, frame = (content) => content, unavailable, children }: Props) => {
  const person = useSelector(selectAuthedPerson);
  const [owner, setOwner] = useState(person);
  const isOwner = person.id === owner.id;
  const unsaved = useContext(UnsavedContext);
  const isOfOther = person.id !== undefined && !isOwner;
  const takeOver = () => unsaved.leave(() => setOwner(person));
  const takeOverIfOfOther = useEffectEvent(() => {
    if (isOfOther) takeOver();
  });
  // Another path may mean that the owner's work was saved after all, or dropped.
  const path = usePathIfKnown();
  useLayoutEffect(() => takeOverIfOfOther(), [person.id, path]);
  const name = getFullName(owner);
  return (
    <Kept
      key={owner.id}
      isOpen={person.id !== undefined && isOwner && !unavailable}
      closed={unavailable || frame(isOfOther ? <WaitsForOther name={name} askAgain={takeOver} /> : locked)}
      ask={isOwner ? undefined : (isOver) => mayDiscardOf(name, isOver)}
    >
      {owner.id !== undefined && <OwnerContext value={owner.id}>{children}</OwnerContext>}
    </Kept>
  );
};
