import { useCallback } from "react";
import { useDispatch, useStore } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { usePromisePortal } from "../../components";
import { logLists } from "../../core/logging";
import type { State } from "../../core/store/state";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { commitForPayload, getCurrentModeInput } from "../../graphql/client";
import { updateListInstanceFromItemResultChangeFieldsBuilder } from "../../listEngine/answers/fieldsBuilder";
import { isBlockingConditionalDisplayTrigger } from "../../listEngine/items";
import { useHistory } from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { addFilesToQueue } from "../../sync/state/fileUpload";
import type { updateItemResultsMutation as Mutation } from "./__generated__/updateItemResultsMutation.graphql";
import { ConditionalDisplayModalContainer } from "./ConditionalDisplayModalContainer";
import { buildListInstancesUpdaterConfig } from "./listInstancesArguments";
import { userOptimisticUpdatersListItem } from "./optimisticAnswer";
import { readNewFiles, writeWithPhotos } from "./photos";
import type { ChangedItem, CommitOptions, ItemChanges, OnItemValueChange, SavedItemResult } from "./types";
import { isItemShown, putAside, trackAnswer } from "./unsavedAnswers";
import { updateItemResultsMutation, updateItemResultsUpdater } from "./updateItemResults";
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
      // Some controls have asked already.
      if (changes.auditComment !== undefined) {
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
  const history = useHistory();
  const dispatch = useDispatch();
  const leaveWhenDone = useLeaveWhenDone(list);

  return useCallback(
    async (itemResult, changes, options) => {
      const overview = buildListInstancesUpdaterConfig(history.location, getCurrentModeInput().id);
      let saved: readonly SavedItemResult[] = [];
      const write = async (written: ItemChanges) => {
        const payload = { ...written, itemId: itemResult.id, itemType: itemResult.itemTemplate?.type };
        const { payload: answer } = await commitForPayload<Mutation>({
          mutation: updateItemResultsMutation,
          variables: { itemResults: [updateListInstanceFromItemResultChangeFieldsBuilder({ payload })] },
          optimisticUpdater: userOptimisticUpdatersListItem(payload),
          updater: updateItemResultsUpdater(overview),
        });
        saved = answer.itemResults ?? [];
      };
      const isSaved = await trackAnswer(itemResult.id, { changes, options }, async () => {
        const missing = await writeWithPhotos(changes, write);
        if (missing > 0) dispatch(photosNotSaved(missing));
      });
      if (isSaved) options?.onCompleted?.(saved);
      else if (!isItemShown(itemResult.id)) dispatch(notSaved());
      if (isSaved && changes.photos)
        void readNewFiles(itemResult, saved[0]).then(
          (rows) => rows.length > 0 && dispatch(addFilesToQueue(rows)),
          // The next start finds them.
          (error: unknown) => logLists.error("PHOTOS_NOT_QUEUED", error),
        );
      leaveWhenDone(saved);
      return isSaved ? saved : null;
    },
    [history, dispatch, leaveWhenDone],
  );
};

/** For an answer whose row has gone, which else would say it. */
const notSaved = () =>
  addToast({
    toastId: "ANSWER_NOT_SAVED",
    content: t("An answer could not be saved. It is marked in its list, where you can try again."),
    timeOut: 8000,
  });

const photosNotSaved = (count: number) =>
  addToast({
    content: t(
      { one: "%{count} photo could not be saved.", other: "%{count} photos could not be saved." },
      { count },
    ),
  });
