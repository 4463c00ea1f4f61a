import { useEffect, useRef, useState } from "react";
import { graphql } from "relay-runtime";
import { getReadyMedia } from "../../components/photo/useFormMedia";
import { useSingleTap } from "../../components/useSingleTap";
import { useStable } from "../../components/useStable";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { useOwner, useSave } from "../../graphql/client";
import { clock, type TimerHandle } from "../../platform/clock";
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

/** Milliseconds before the flag is changed: further presses in that time count as one, and leaving cancels it. */
const FLAG_PAUSE = 500;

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

  /** The last one. An earlier one may be tried again while the next one is being saved. */
  const failed = useRef<Draft | null>(null);
  const { save, isSaving } = useSave(
    async (commit, draft: Draft, flag: FlagTypeEnum) => {
      const variables = { noteId, body: draft.body, flagType: flag, ...getReadyMedia(draft.media) };
      try {
        await commit<Mutation>({ mutation, variables });
      } catch (error) {
        failed.current = draft;
        throw error;
      }
    },
    {
      event: "COMMENT_NOT_POSTED",
      text: () => {
        const message = t("The comment was not posted.");
        const isInField = failed.current && giveDraftBack(draftKey, failed.current);
        // From its field the comment can be posted again, and with "Try again" it could be posted twice.
        return isInField ? { withoutRetry: message } : message;
      },
      isTap: true,
      about: ({ id }) => id,
    },
  );
  const isAdding = media.media === "adding";
  const isBusy = isSaving || isAdding;
  const post = useStable((flag: FlagTypeEnum) => {
    if (isBusy) return;
    void save(takeDraft(draftKey), flag);
    onPost?.();
  });

  const pause = useRef<TimerHandle>(null);
  const [isPausing, setIsPausing] = useState(false);
  useEffect(() => () => clock.clearTimeout(pause.current), []);
  const changeFlag = () => post(oppositeFlag(flagType));
  const changeFlagOnce = useSingleTap(changeFlag);
  const changeFlagSoon = () => {
    clock.clearTimeout(pause.current);
    setIsPausing(true);
    pause.current = clock.setTimeout(() => {
      setIsPausing(false);
      changeFlag();
    }, FLAG_PAUSE);
  };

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
          isBusy: isPausing,
          // A tap on the flag also posts the comment with its photo, which isn't ready yet.
          disabled: isAdding,
          onPress: onCancel ? changeFlagOnce : changeFlagSoon,
        },
      }}
      canPost={isBegun && !isAdding}
      isPosting={isSaving}
      onPost={() => post("NONE")}
      onCancel={onCancel}
      inputStyle={FIELD}
    />
  );
};

const FIELD = { minHeight: 88, maxHeight: 300 };
