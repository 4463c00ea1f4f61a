import { useEffect, useState } from "react";
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import type { PopupProps } from "../../components";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import type { NoteLinkType } from "../../database/entities/notes";
import { tellWhyClosed, useSave } from "../../graphql/client";
import type { withNoteMutations_createNote_Mutation as Mutation } from "./__generated__/withNoteMutations_createNote_Mutation.graphql";
import { changeDraft, dropDraft, takeDraft, useDraft } from "./drafts";
import { EntryModal } from "./EntryModal";
import { LogbookVisibilityOption } from "./LogbookVisibilityOption";
import { useNoteMedia } from "./useNoteMedia";

const mutation = graphql`
  mutation withNoteMutations_createNote_Mutation($input: CreateNoteInput!) {
    createNote(input: $input) {
      note {
        id
        body
        createTimestamp
        flagType
        itemResult {
          id
        }
        company {
          id
        }
        author {
          id
          firstName
          lastName
        }
        noteReaders {
          id
        }
        noteActions {
          id
        }
        attachment {
          ...NoteAttachment_attachment @relay(mask: false)
        }
      }
    }
  }
`;

interface Props extends PopupProps {
  /** Global id of what the note is about. Without it, it is a logbook entry of its own. */
  readonly linkId?: string;
  readonly linkType?: (typeof NoteLinkType)[keyof typeof NoteLinkType];
  readonly headerTitle?: string;
  readonly saveButtonText?: string;
  /** Whether it also stands in the logbook is up to its author, who finds it as `isVisibleInLogbook` says. */
  readonly isLogbookVisibilityOptionEnabled?: boolean;
  readonly isVisibleInLogbook?: boolean;
  readonly mediaAttachmentAndFlagEnabled?: boolean;
}

/** Writes a new note. It closes when the note is saved. */
export const AddNoteContainer = ({
  linkId,
  linkType,
  headerTitle = t("Logbook Entry"),
  saveButtonText,
  isLogbookVisibilityOptionEnabled = false,
  isVisibleInLogbook: isVisibleAtFirst = true,
  mediaAttachmentAndFlagEnabled = true,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { ensureLoginAsync } = useAuth();
  const [draftKey] = useState(newId);
  const { body, isBegun } = useDraft(draftKey);
  const media = useNoteMedia(draftKey);
  const [isFlagged, setIsFlagged] = useState(false);
  const [isVisibleInLogbook, setIsVisibleInLogbook] = useState(isVisibleAtFirst);
  useEffect(() => () => dropDraft(draftKey), [draftKey]);

  const { save, isSaving } = useSave(
    async (commit) => {
      if (!(await ensureLoginAsync())) return;
      const flagType = isFlagged ? "FLAGGED" : "NONE";
      await commit<Mutation>({
        mutation,
        variables: { body, linkId, linkType, flagType, isVisibleInLogbook, ...media.media },
      });
      // Its files belong to the note now.
      takeDraft(draftKey);
      complete();
    },
    {
      event: "NOTE_NOT_POSTED",
      text: (error) => (tellWhyClosed(error) ? null : t("The note was not posted.")),
    },
  );
  return (
    <EntryModal
      title={headerTitle}
      isUnsaved={isBegun}
      body={body}
      onChangeBody={(text) => changeDraft(draftKey, { body: text })}
      additions={
        mediaAttachmentAndFlagEnabled
          ? { media, flag: { isFlagged, onPress: () => setIsFlagged(!isFlagged) } }
          : undefined
      }
      postText={saveButtonText}
      canPost={isBegun && !media.isAdding}
      isPosting={isSaving}
      onPost={() => void save()}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    >
      {isLogbookVisibilityOptionEnabled && (
        <LogbookVisibilityOption
          isVisibleInLogbook={isVisibleInLogbook}
          toggleLogbookVisibility={() => setIsVisibleInLogbook(!isVisibleInLogbook)}
        />
      )}
    </EntryModal>
  );
};
