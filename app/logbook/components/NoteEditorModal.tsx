import { useState } from "react";
import { useDispatch } from "react-redux";
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { logGeneral } from "../../core/logging";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { useMutation } from "../../graphql/client";
import type { NoteEditorModalUpateNoteMutation as Mutation } from "./__generated__/NoteEditorModalUpateNoteMutation.graphql";
import { NoteDrawer } from "./NoteDrawer";

const updateNoteMutation = graphql`
  mutation NoteEditorModalUpateNoteMutation($input: UpdateNoteInput!) {
    updateNote(input: $input) {
      note {
        id
        body
      }
    }
  }
`;

interface Props extends PopupProps<Mutation["response"]> {
  readonly noteId: string;
  readonly body: string;
  readonly author: { readonly id: string } | null | undefined;
  readonly headerTitle?: string;
  readonly saveButtonText?: string;
}

/** Changes the text of a note, which only its author may. */
export const NoteEditorModal = ({
  noteId,
  body,
  author,
  headerTitle = t("Logbook Entry"),
  saveButtonText = t("Post"),
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const dispatch = useDispatch();
  const { authedPersonId } = useAuth();
  const mutations = useMutation({ includeClientMutationId: false });
  const [text, setText] = useState(body);
  const [isSaving, setIsSaving] = useState(false);

  const save = async () => {
    setIsSaving(true);
    try {
      const { response, error } = await mutations.commitMutationAsync<Mutation>({
        mutation: updateNoteMutation,
        variables: { id: noteId, body: text },
      });
      if (error) throw error;
      complete(response);
    } catch (error) {
      logGeneral.error("NOTE_NOT_CHANGED", error);
      setIsSaving(false);
      dispatch(
        addToast({ toastId: "NOTE_NOT_CHANGED", content: t("The note was not changed. Please try again.") }),
      );
    }
  };
  return (
    <NoteDrawer
      title={headerTitle}
      body={text}
      onChangeText={setText}
      saveButtonText={saveButtonText}
      isSaving={isSaving}
      readonly={authedPersonId === undefined || authedPersonId !== author?.id}
      onSave={() => void save()}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
