import { useState } from "react";
import { graphql } from "relay-runtime";
import { getReadyMedia } from "../../components/photo/useFormMedia";
import { useSingleTap } from "../../components/useSingleTap";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { useOwner, useSave } from "../../graphql/client";
import type { ReadableNote } from "../notes/mayRead";
import type {
  FlagTypeEnum,
  withNoteMutations_newAction_Mutation as Mutation,
} from "./__generated__/withNoteMutations_newAction_Mutation.graphql";
import {
  changeDraft,
  type Draft,
  dropDraft,
  getCommentKey,
  giveDraftBack,
  takeDraft,
  useDraft,
} from "./drafts";
import { NotePoster } from "./NotePoster";
import { useNoteMedia } from "./useNoteMedia";

const mutation = graphql`
  mutation withNoteMutations_newAction_Mutation($input: AddActionToNoteInput!) {
    addActionToNote(input: $input) {
      noteAction {
        note {
          id
          flagType
        }
      }
    }
  }
`;

interface Props {
  readonly noteId: string;
  readonly note?: ReadableNote;
  /** The note's present flag. */
  readonly flagType: string | null | undefined;
  /** Closes the dialog or section around it. */
  readonly onCancel?: () => void;
  /** Called when a comment is being saved. If that fails, the comment is back in its draft. */
  readonly onPost?: () => void;
  readonly takesFocus?: boolean;
}

/** The flag after a press on the button. */
const oppositeFlag = (flagType: Props["flagType"]): FlagTypeEnum =>
  flagType === "FLAGGED" ? "RESOLVED" : "FLAGGED";

/** The field for a comment. What somebody has begun is kept for that person, also after a sign-out. */
export const CommentComposer = (props: Props) => {
  const personId = useOwner();
  if (!personId) return null;
  const draftKey = getCommentKey(props.noteId, personId);
  return <Composer key={draftKey} {...props} draftKey={draftKey} />;
};

const Composer = ({
  noteId,
  note,
  flagType,
  onCancel,
  onPost,
  takesFocus,
  draftKey,
}: Props & { readonly draftKey: string }) => {
  const { body, isBegun } = useDraft(draftKey);
  const media = useNoteMedia(draftKey);
  useUnsaved(isBegun, async (mayDrop) => {
    const isDropped = await mayDrop({
      title: t("Discard this comment?"),
      text: t("What you wrote has not been saved."),
      cancelText: t("Keep writing"),
    });
    if (isDropped) dropDraft(draftKey);
    return isDropped;
  });

  const { save, isSaving } = useSave(
    (commit, draft: Draft, flag: FlagTypeEnum) => {
      const variables = { noteId, body: draft.body, flagType: flag, ...getReadyMedia(draft.media) };
      return commit<Mutation>({ mutation, variables });
    },
    {
      event: "COMMENT_NOT_POSTED",
      text: (_error, draft, flag) => {
        const message =
          flag === "NONE" ? t("The comment was not posted.") : t("The changes could not be saved.");
        // From its field the comment can be posted again, and with "Try again" it could be posted twice. A flag may be another
        // one by then.
        return giveDraftBack(draftKey, draft) ? { withoutRetry: message } : message;
      },
      isTap: true,
      about: ({ id }) => id,
    },
  );
  const isAdding = media.media === "adding";
  const post = (flag: FlagTypeEnum) => {
    const saved = save(takeDraft(draftKey), flag);
    onPost?.();
    return saved;
  };

  const [isFlagging, setIsFlagging] = useState(false);
  const changeFlag = useSingleTap(async () => {
    if (isFlagging) return;
    setIsFlagging(true);
    await post(oppositeFlag(flagType));
    setIsFlagging(false);
  });

  return (
    <NotePoster
      label={t("Comment")}
      placeholder={t("Write a comment")}
      takesFocus={takesFocus}
      takesNext
      body={body}
      onChangeBody={(text) => changeDraft(draftKey, { body: text })}
      note={note}
      additions={{
        media,
        flag: {
          flagType,
          isBusy: isFlagging,
          // A tap on the flag also posts the comment with its photo, which isn't ready yet.
          disabled: isAdding,
          onPress: () => changeFlag(),
        },
      }}
      canPost={isBegun && !isAdding}
      isPosting={isSaving}
      onPost={() => void post("NONE")}
      onCancel={onCancel}
      inputStyle={FIELD}
    />
  );
};

const FIELD = { minHeight: 88, maxHeight: 300 };
