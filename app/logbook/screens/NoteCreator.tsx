/*
 * Draws the action that creates an entry. A press goes to ifAuthedPersonDo first, and the form is
 * opened only from the callback handed to it.
 */
import { useAuth } from "../../auth/components/AuthProvider";
import { usePromisePortal } from "../../components";
import { ColumnAction } from "../../components/SideColumn";
import { t } from "../../core/translator";
import { AddNoteContainer } from "../writing/AddNoteContainer";

export const NoteCreator = () => {
  const { ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  return (
    <ColumnAction
      accessibilityLabel={t("Create entry")}
      onPress={() => ifAuthedPersonDo(() => showPortal(AddNoteContainer))}
    />
  );
};
