import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../../../auth/components/AuthProvider";
import { type PopupProps, usePromisePortal } from "../../../../components";
import type { State } from "../../../../core/store/state";
import { t } from "../../../../core/translator";
import { selectIsSweptToggleOn, toggleSweptItems } from "../../../../items/state/lists";
import { AddNoteContainer } from "../../../../logbook/writing/AddNoteContainer";
import { NoteEditorModal } from "../../../../logbook/writing/NoteEditorModal";
import { confirmListDeletion, confirmSubmission } from "../../../components/confirmations";
import {
  ListMenuBottomSheetComponent,
  type SheetOption,
} from "../../../components/ListMenuBottomSheetComponent";
import { selectCanEndList } from "../../../components/listRights";
import type { ListSubmission } from "../submit/useSubmitList";
import { useDeleteList } from "./useDeleteList";

interface ListNote {
  readonly id: string;
  readonly body?: string | null;
  readonly author?: { readonly id: string } | null;
}

interface Props extends PopupProps {
  readonly listInstanceId: string;
  readonly listTemplateId: string;
  readonly listTitle: string;
  /** The newest note on the list. */
  readonly note?: ListNote;
  /** A checklist, unlike a form, can hide its submitted items. */
  readonly isChecklist: boolean;
  readonly submission: ListSubmission;
  readonly editList: () => void;
  /** Closes the list. */
  readonly goToListInstance: () => void;
}

/** The menu of an open list. Each option closes the sheet first and is then carried out. */
export const ListMenuBottomSheetContainer = ({
  listInstanceId,
  listTemplateId,
  listTitle,
  note,
  isChecklist,
  submission,
  editList,
  goToListInstance,
  open,
  requestClose,
  cancel,
}: Props) => {
  const dispatch = useDispatch();
  const { authedPersonId, ifAuthedPersonDo } = useAuth();
  const { showPortal } = usePromisePortal();
  const isSweptToggleOn = useSelector(selectIsSweptToggleOn);
  const canEndList = useSelector((state: State) => selectCanEndList(state, listTemplateId));
  const deleteList = useDeleteList({ listInstanceId, listTemplateId, goToListInstance });

  const then = (work: () => void) => () => {
    requestClose();
    work();
  };
  const askAndSubmit = async () => {
    if (await confirmSubmission()) await submission.submit({ forceComplete: true });
  };
  const askAndDelete = async () => {
    if (await confirmListDeletion(listTitle)) await deleteList();
  };
  const options: SheetOption[] = [
    {
      key: "note",
      text: t("Add note"),
      iconName: "note-text-outline",
      onPress: then(() =>
        ifAuthedPersonDo(() =>
          showPortal(AddNoteContainer, { headerTitle: t("List note"), linkId: listInstanceId }),
        ),
      ),
    },
  ];
  if (note?.author && note.author.id === authedPersonId)
    options.push({
      key: "editNote",
      text: t("Edit note"),
      iconName: "pencil-outline",
      onPress: then(() =>
        showPortal(NoteEditorModal, {
          noteId: note.id,
          body: note.body ?? "",
          author: note.author,
          headerTitle: t("List note"),
          saveButtonText: t("Save"),
        }),
      ),
    });
  if (isChecklist)
    options.unshift({
      key: "sweptItems",
      text: isSweptToggleOn ? t("Show submitted items") : t("Hide submitted items"),
      iconName: isSweptToggleOn ? "eye-outline" : "eye-off-outline",
      onPress: then(() => dispatch(toggleSweptItems())),
    });
  if (canEndList)
    options.push(
      {
        key: "submit",
        text: t("Submit list"),
        description: t("Unfinished items are marked as incomplete."),
        iconName: "clipboard-check-outline",
        onPress: then(() => void askAndSubmit()),
        busy: submission.isSubmitting,
        disabled: submission.isSubmitting,
      },
      {
        key: "edit",
        text: t("Edit list"),
        iconName: "pencil-outline",
        onPress: then(editList),
      },
      {
        key: "delete",
        text: t("Delete list"),
        iconName: "trash-can-outline",
        onPress: then(() => void askAndDelete()),
      },
    );
  return (
    <ListMenuBottomSheetComponent
      listTitle={listTitle}
      options={options}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
