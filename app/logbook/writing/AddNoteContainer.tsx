import { useEffect, useState } from "react";
import { graphql } from "relay-runtime";
import { useAuth } from "../../auth/components/AuthProvider";
import { Checkbox, type PopupProps } from "../../components";
import { getReadyMedia } from "../../components/photo/useFormMedia";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import type { NoteLinkType } from "../../database/entities/notes";
import { useSave } from "../../graphql/client";
import type { withNoteMutations_createNote_Mutation as Mutation } from "./__generated__/withNoteMutations_createNote_Mutation.graphql";
import { changeDraft, dropDraft, takeDraft, useDraft } from "./drafts";
import { EntryModal } from "./EntryModal";
import { useNoteMedia } from "./useNoteMedia";

const mutation = graphql`
  mutation withNoteMutations_createNote_Mutation($input: CreateNoteInput!) {
    createNote(input: $input) {
      note {
        id
      }
    }
  }
`;

interface Props extends PopupProps {
  /** Global id of the item, list or work order that the note is about. Without it, the note is a logbook entry. */
  readonly linkId?: string;
  readonly linkType?: (typeof NoteLinkType)[keyof typeof NoteLinkType];
  readonly headerTitle?: string;
  /** Lets the author decide whether the note is also shown in the logbook. */
  readonly isLogbookVisibilityOptionEnabled?: boolean;
}

/** The form for a new note. */
export const AddNoteContainer = ({
  linkId,
  linkType,
  headerTitle = t("Logbook Entry"),
  isLogbookVisibilityOptionEnabled = false,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const { authedPersonId, ensureLoginAsync } = useAuth();
  const [draftKey] = useState(newId);
  const { body, isBegun } = useDraft(draftKey);
  const media = useNoteMedia(draftKey);
  const [isFlagged, setIsFlagged] = useState(false);
  const [isVisibleInLogbook, setIsVisibleInLogbook] = useState(true);
  useEffect(() => () => dropDraft(draftKey), [draftKey]);

  const { save, isSaving } = useSave(
    async (commit) => {
      const flagType = isFlagged ? "FLAGGED" : "NONE";
      await commit<Mutation>({
        mutation,
        variables: { body, linkId, linkType, flagType, isVisibleInLogbook, ...getReadyMedia(media.media) },
      });
      // Clears the draft but keeps its files, which belong to the note now.
      takeDraft(draftKey);
      complete();
    },
    { ensure: ensureLoginAsync, event: "NOTE_NOT_POSTED", text: t("The note was not posted.") },
  );
  return (
    <EntryModal
      title={headerTitle}
      isUnsaved={isBegun}
      body={body}
      onChangeBody={(text) => changeDraft(draftKey, { body: text })}
      // Whoever opens an item, list or work order reads the notes on it.
      note={linkId ? undefined : { author: { id: authedPersonId } }}
      additions={{ media, flag: { isFlagged, onPress: () => setIsFlagged(!isFlagged) } }}
      canPost={isBegun && media.media !== "adding"}
      isPosting={isSaving}
      onPost={() => void save()}
      open={open}
      requestClose={requestClose}
      cancel={cancel}
    >
      {isLogbookVisibilityOptionEnabled && (
        <Checkbox
          label={t("Add post to Logbook")}
          value={isVisibleInLogbook}
          onValueChange={setIsVisibleInLogbook}
        />
      )}
    </EntryModal>
  );
};
