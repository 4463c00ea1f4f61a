import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { useRelayEnvironment } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { usePromisePortal } from "../../components";
import { isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import { ConditionalDisplayModalContainer } from "./ConditionalDisplayModalContainer";
import { getTyped } from "./getTyped";
import { isBesideAnswer } from "./optimisticAnswer";
import { saveItemChange } from "./saveItemChange";
import type { ChangedItem, CommitOptions, ItemChanges, OnItemValueChange, SavedItemResult } from "./types";
import { putAside, tookSteps } from "./unsavedAnswers";
import { useItemAuditing } from "./useItemAuditing";
import { type AnsweredList, checkIsDone, useLeaveWhenDone } from "./useLeaveWhenDone";
import { withAuthor } from "./withAuthor";

/**
 * Saves an answer after its questions: somebody has to be signed in, no completed item may depend on it, and changing
 * another person's answer needs a reason.
 */
export const useItemValueChange = (list: AnsweredList): OnItemValueChange => {
  const { listInstanceId, goToListInstance } = list;
  const { ensureLoginAsync } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const checkAudit = useItemAuditing();
  const save = useSaveItemChange(list);

  return useCallback(
    async (itemResult, changes, options = {}) => {
      const isSignedIn = await ensureLoginAsync();
      const answer = withAuthor(changes);
      const leaveUnsaved = () => {
        if (tookSteps(answer)) putAside(itemResult.id, answer);
        else options.onAuditCancelled?.();
      };
      if (!isSignedIn) return leaveUnsaved();
      if (isBesideAnswer(changes, itemResult.itemTemplate?.type)) {
        await save(itemResult, answer, options);
        return;
      }
      if (isBlockingConditionalDisplayTrigger(itemResult)) {
        options.onAuditCancelled?.();
        await showPortalAsync(ConditionalDisplayModalContainer, { listInstanceId, goToListInstance });
        return;
      }
      const isOwnAnswer = changes.personId !== undefined && changes.personId === itemResult.person?.id;
      // Some controls have asked for the reason themselves.
      if (changes.auditComment !== undefined || isOwnAnswer) {
        await save(itemResult, answer, options);
        return;
      }
      const { onAuditCancelled } = options;
      const { allowAction, auditComment } = await checkAudit(itemResult, {
        isTyped: !changes.peripheral && getTyped(itemResult, changes) != null,
        onAuditCancelled,
        leaveUnsaved,
      });
      if (!allowAction) return;
      // Whoever gives the reason changes the answer, also where somebody else has typed it.
      const explained = withAuthor({ ...changes, auditComment, personId: undefined });
      await save(itemResult, auditComment === null ? answer : explained, options);
    },
    [ensureLoginAsync, showPortalAsync, checkAudit, save, listInstanceId, goToListInstance],
  );
};

/** Gives the written items, the changed one first, or null when writing has failed. */
type Save = (
  itemResult: ChangedItem,
  changes: ItemChanges,
  options?: CommitOptions,
) => Promise<readonly SavedItemResult[] | null>;

/** Writes an answer without asking anything. */
export const useSaveItemChange = (list: AnsweredList): Save => {
  const dispatch = useDispatch();
  const environment = useRelayEnvironment();
  const leaveWhenDone = useLeaveWhenDone(list);
  const { listInstanceId, online } = list;

  return useCallback(
    async (itemResult, changes, options) => {
      // In a list that was completed before, this answer doesn't lead on: somebody else has submitted the list while it
      // was typed.
      const wasDone = checkIsDone(environment, listInstanceId);
      const { isSaved, saved } = await saveItemChange({
        itemResult,
        changes,
        options,
        dispatch,
        online,
      });
      if (!wasDone) leaveWhenDone(saved);
      return isSaved ? saved : null;
    },
    [dispatch, environment, leaveWhenDone, listInstanceId, online],
  );
};
