import { type ReactNode, useContext, useEffectEvent, useLayoutEffect, useState } from "react";
import { useSelector } from "react-redux";
import { type PopupProps, PromisePortal } from "../../components";
import { ConfirmModal } from "../../components/ConfirmModal";
import { Kept } from "../../components/Kept";
import { getFullName } from "../../core/text/names";
import { t } from "../../core/translator";
import { OwnerContext } from "../../graphql/client";
import { UnsavedContext } from "../../router";
import { selectAuthedPerson } from "../../state/auth/personAuth";

interface Props {
  /** Stands in its place while nobody is signed in. */
  readonly locked: ReactNode;
  /** Stands in its place for everybody, such as while there is no connection. */
  readonly unavailable?: ReactNode;
  readonly children: ReactNode;
}

interface QuestionProps extends PopupProps {
  readonly name: string;
  readonly isOver: AbortSignal;
}

/** A component, so that it is drawn again in the language of whoever has just signed in. */
const DiscardOfOther = ({ name, ...popup }: QuestionProps) => (
  <ConfirmModal
    {...popup}
    title={t("Discard what was entered?")}
    text={t("%{name} has not saved it.", { name })}
    confirmText={t("Discard")}
  />
);

/**
 * Keeps an area for whoever is signed in: when they are back they find what they had begun, and nobody else sees it. The
 * next person gets the area at once, or after agreeing to discard that.
 */
export const OwnArea = ({ locked, unavailable, children }: Props) => {
  const person = useSelector(selectAuthedPerson);
  const [owner, setOwner] = useState(person);
  const isOwner = person.id === owner.id;
  const unsaved = useContext(UnsavedContext);
  const takeOver = useEffectEvent(() => {
    if (person.id !== undefined && !isOwner) unsaved.leave(() => setOwner(person));
  });
  useLayoutEffect(() => takeOver(), [person.id]);
  const askOther = async (isOver: AbortSignal) =>
    !(await PromisePortal.showPortalAsync(DiscardOfOther, { name: getFullName(owner), isOver })).cancelled;
  return (
    <Kept
      key={owner.id}
      isOpen={person.id !== undefined && isOwner && !unavailable}
      closed={unavailable || locked}
      ask={isOwner ? undefined : askOther}
    >
      {owner.id !== undefined && <OwnerContext value={owner.id}>{children}</OwnerContext>}
    </Kept>
  );
};
