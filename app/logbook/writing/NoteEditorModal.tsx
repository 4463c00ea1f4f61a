/*
 * Lets the author of a note change its text, using EntryModal for the form. The draft lives in
 * this component's state until it is posted; then the mutation runs, and its payload goes to the
 * opener through complete.
 */
import { useState } from "react";
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import type { NoteEditorModalUpateNoteMutation as Mutation } from "./__generated__/NoteEditorModalUpateNoteMutation.graphql";
import { EntryModal } from "./EntryModal";

/**
 * Relay merges the returned body into the record with this id, so other views of the note show the
 * new text.
 */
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
  /** The text as it is stored, with ids for mentions. */
  readonly body: string;
  readonly author: { readonly id: string } | null | undefined;
  readonly headerTitle?: string;
  readonly saveButtonText?: string;
}

/** The form that changes the text of a note. Only its author may do so. */
export const NoteEditorModal = ({
  noteId,
  body: initialBody,
  author,
  headerTitle = t("Logbook Entry"),
  saveButtonText,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  // May be undefined, and so may the author's id. Two undefined values would count as equal, so
  // readOnly tests this one separately.
  const { authedPersonId } = useAuth();
  // Takes the prop at the first draw only, so a later change of the stored text doesn't overwrite
  // the draft.
  const [body, setBody] = useState(initialBody);
  const { save, isSaving } = useSave(
    async (commit) => {
      const { payload } = await commit<Mutation>({
        mutation: updateNoteMutation,
        variables: { id: noteId, body },
      });
      // Not reached if the commit throws, so the draft stays in the form.
      complete({ updateNote: payload });
    },
    { event: "NOTE_NOT_CHANGED", text: t("The note was not changed.") },
  );
  return (
    <EntryModal
      title={headerTitle}
      isUnsaved={body !== initialBody}
      body={body}
      onChangeBody={setBody}
      readOnly={authedPersonId === undefined || authedPersonId !== author?.id}
      postText={saveButtonText}
      canPost
      isPosting={isSaving}
      onPost={() => void save()}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
