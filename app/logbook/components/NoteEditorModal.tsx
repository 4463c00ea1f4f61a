import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "relay-runtime";
import { useEnsureRight } from "../../auth/useEnsureRight";
import type { PopupProps } from "../../components";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import type { Commit } from "../../graphql/client";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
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
  const selectIsAuthor = (state: State) => author != null && selectAuthedPersonId(state) === author.id;
  const ensureAuthor = useEnsureRight(selectIsAuthor, t("Only its author can change a note."));
  // What they have written stays when they are signed out.
  const [isReadOnly] = useState(!useSelector(selectIsAuthor));

  const save = async (commit: Commit, text: string) => {
    if (!(await ensureAuthor())) return;
    const { payload } = await commit<Mutation>({
      mutation: updateNoteMutation,
      variables: { id: noteId, body: text },
    });
    complete({ updateNote: payload });
  };
  return (
    <NoteDrawer
      title={headerTitle}
      initialBody={body}
      saveButtonText={saveButtonText}
      readonly={isReadOnly}
      save={save}
      failure={{ event: "NOTE_NOT_CHANGED", text: t("The note was not changed.") }}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
