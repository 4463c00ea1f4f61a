/*
 * Draws the menu of an item that can be changed, with one option that opens a logbook entry linked
 * to the item and one that clears its answer. Opening the menu needs a signed-in person, closing
 * it doesn't. Clearing passes an empty set of changes to the same function that saves answers, so
 * it is written like any other change.
 */
import { useState } from "react";
import { useAuth } from "../../../auth/components/AuthProvider";
import { usePromisePortal } from "../../../components";
import { t } from "../../../core/translator";
import { NoteLinkType } from "../../../database/entities/notes";
import { ItemMenuComponent, ItemMenuOption } from "../../../items/components/itemMenu/ItemMenuComponent";
import type { CommitChange } from "../../../items/saving/types";
import { AddNoteContainer } from "../../../logbook/writing/AddNoteContainer";

interface Props {
  readonly itemResultId: string;
  readonly commitItemChange: CommitChange;
}

export const PropertyMenu = ({ itemResultId, commitItemChange }: Props) => {
  const [isOpen, setIsOpen] = useState(false);
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  // Wraps an option's work so that the menu is closed before the work starts and doesn't stay open
  // beside the popup that a logbook entry shows.
  const then = (work: () => void) => () => {
    setIsOpen(false);
    work();
  };
  return (
    <ItemMenuComponent
      open={isOpen}
      onSetMenuVisible={(visible) => (visible ? ifAuthedPersonDo(setIsOpen, true) : setIsOpen(false))}
      buttonLabel={t("property menu button")}
    >
      <ItemMenuOption
        text={t("Create logbook entry")}
        icon="book-open-variant"
        onPress={then(() =>
          showPortal(AddNoteContainer, {
            linkId: itemResultId,
            linkType: NoteLinkType.WorkOrderProperty,
            isLogbookVisibilityOptionEnabled: true,
          }),
        )}
      />
      <ItemMenuOption text={t("Clear response")} icon="refresh" onPress={then(() => commitItemChange({}))} />
    </ItemMenuComponent>
  );
};
