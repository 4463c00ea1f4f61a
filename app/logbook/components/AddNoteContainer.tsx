import { graphql, type SelectorStoreUpdater } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import type { NoteLinkType } from "../../database/entities/notes";
import { type Commit, tellWhyClosed } from "../../graphql/client";
import type { AddNoteContainerMutation as Mutation } from "./__generated__/AddNoteContainerMutation.graphql";
import { NoteDrawer } from "./NoteDrawer";

const mutation = graphql`
  mutation AddNoteContainerMutation($input: CreateNoteInput!) {
    createNote(input: $input) {
      note {
        id
        body
        author {
          id
        }
        noteActions {
          id
        }
        noteReaders {
          id
        }
      }
    }
  }
`;

interface Props extends PopupProps {
  /** Global id of what the note is about. Without it, it is a logbook entry of its own. */
  readonly linkId?: string;
  readonly linkType?: (typeof NoteLinkType)[keyof typeof NoteLinkType];
  readonly createNoteUpdater?: SelectorStoreUpdater<Mutation["response"]>;
  readonly headerTitle?: string;
  readonly saveButtonText?: string;
}

/** Writes a note. Photos, flags and mentions come with the logbook. */
export const AddNoteContainer = ({
  linkId,
  linkType,
  createNoteUpdater,
  headerTitle = t("Logbook Entry"),
  saveButtonText = t("Post"),
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { ensureLoginAsync } = useAuth();
  const post = async (commit: Commit, body: string) => {
    if (!(await ensureLoginAsync())) return;
    await commit<Mutation>({
      mutation,
      variables: { body, linkId, linkType },
      updater: createNoteUpdater,
    });
    complete();
  };
  return (
    <NoteDrawer
      title={headerTitle}
      saveButtonText={saveButtonText}
      save={post}
      failure={{
        event: "NOTE_NOT_POSTED",
        text: (error) => (tellWhyClosed(error) ? null : t("The note was not posted.")),
      }}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    />
  );
};
