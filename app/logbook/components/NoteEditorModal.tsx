import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import type { Commit } from "../../graphql/client";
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
  const { authedPersonId } = useAuth();

  const save = async (commit: Commit, text: string) => {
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
      readonly={authedPersonId === undefined || authedPersonId !== author?.id}
      save={save}
      failure={{ event: "NOTE_NOT_CHANGED", text: t("The note was not changed.") }}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
