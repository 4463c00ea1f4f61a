import { useCallback } from "react";
import { useDispatch, useStore } from "react-redux";
import { useRelayEnvironment } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { usePromisePortal } from "../../components";
import type { State } from "../../core/store/state";
import { isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { ConditionalDisplayModalContainer } from "./ConditionalDisplayModalContainer";
import { saveItemChange } from "./saveItemChange";
import type { ChangedItem, CommitOptions, ItemChanges, OnItemValueChange, SavedItemResult } from "./types";
import { putAside } from "./unsavedAnswers";
import { useItemAuditing } from "./useItemAuditing";
import { type AnsweredList, useLeaveWhenDone } from "./useLeaveWhenDone";

/**
 * The road of an answer: somebody is signed in, no answered item depends on it, there is a reason for changing what
 * another person answered. Then it shows, and is written.
 */
export const useItemValueChange = ({ listInstanceId, goToListInstance }: AnsweredList): OnItemValueChange => {
  const store = useStore<State>();
  const { ensureLoginAsync } = useAuth();
  const { showPortalAsync } = usePromisePortal();
  const checkAudit = useItemAuditing();
  const save = useSaveItemChange({ listInstanceId, goToListInstance });

  return useCallback(
    async (itemResult, changes, options = {}) => {
      if (!(await ensureLoginAsync())) {
        if (!putAside(itemResult.id)) options.onAuditCancelled?.();
        return;
      }
      if (isBlockingConditionalDisplayTrigger(itemResult)) {
        options.onAuditCancelled?.();
        await showPortalAsync(ConditionalDisplayModalContainer, { listInstanceId, goToListInstance });
        return;
      }
      const isOwnAnswer = changes.personId !== undefined && changes.personId === itemResult.person?.id;
      // Some controls have asked already.
      if (changes.auditComment !== undefined || isOwnAnswer) {
        await save(itemResult, changes, options);
        return;
      }
      const personId = selectAuthedPersonId(store.getState());
      const { allowAction, auditComment } = await checkAudit(itemResult.person?.id);
      // Nobody else can say why somebody changed an answer who was signed out meanwhile.
      const hasLeft = selectAuthedPersonId(store.getState()) !== personId;
      if (hasLeft && putAside(itemResult.id)) return;
      if (!allowAction || hasLeft) options.onAuditCancelled?.();
      else await save(itemResult, auditComment === null ? changes : { ...changes, auditComment }, options);
    },
    [store, ensureLoginAsync, showPortalAsync, checkAudit, save, listInstanceId, goToListInstance],
  );
};

/** Gives what was written, the changed item first, or null when it could not be. */
type Save = (
  itemResult: ChangedItem,
  changes: ItemChanges,
  options?: CommitOptions,
) => Promise<readonly SavedItemResult[] | null>;

/** Writes an answer without further questions. */
export const useSaveItemChange = (list: AnsweredList): Save => {
  const dispatch = useDispatch();
  const environment = useRelayEnvironment();
  const leaveWhenDone = useLeaveWhenDone(list);
  const { listInstanceId } = list;

  return useCallback(
    async (itemResult, changes, options) => {
      // What somebody is still typing is saved when another one submits the list. It ends nothing.
      const wasDone = Boolean(environment.getStore().getSource().get(listInstanceId)?.completionTimestamp);
      const { isSaved, saved } = await saveItemChange({
        itemResult,
        changes,
        options,
        dispatch,
      });
      if (!wasDone) leaveWhenDone(saved);
      return isSaved ? saved : null;
    },
    [dispatch, environment, leaveWhenDone, listInstanceId],
  );
};
