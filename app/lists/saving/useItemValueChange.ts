import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { addToast } from "../../core/toaster";
import { t } from "../../core/translator";
import { useMutation } from "../../graphql/client";
import { updateListInstanceFromItemResultChangeFieldsBuilder } from "../engine/answers/fieldsBuilder";
import type { updateItemResultsMutation as Mutation } from "./__generated__/updateItemResultsMutation.graphql";
import { userOptimisticUpdatersListItem } from "./optimisticAnswer";
import type { OnItemValueChange } from "./types";
import { isItemShown, trackAnswer } from "./unsavedAnswers";
import { updateItemResultsMutation } from "./updateItemResults";

/** The road of an answer: somebody is signed in, it shows, it is written. */
export const useItemValueChange = (): OnItemValueChange => {
  const mutations = useMutation();
  const { ensureLoginAsync } = useAuth();
  const dispatch = useDispatch();

  return useCallback(
    async (itemResult, changes, options = {}) => {
      if (!(await ensureLoginAsync())) {
        options.onAuditCancelled?.();
        return;
      }
      const payload = { ...changes, itemId: itemResult.id, itemType: itemResult.itemTemplate?.type };
      const isSaved = await trackAnswer(itemResult.id, { changes, options }, async () => {
        const { response, error } = await mutations.commitMutationAsync<Mutation>({
          mutation: updateItemResultsMutation,
          variables: { itemResults: [updateListInstanceFromItemResultChangeFieldsBuilder({ payload })] },
          optimisticUpdater: userOptimisticUpdatersListItem(payload),
        });
        if (error) throw error;
        options.onCompleted?.(response.updateListInstanceFromItemResultsChange?.itemResults ?? []);
      });
      if (!isSaved && !isItemShown(itemResult.id)) dispatch(notSaved());
    },
    [mutations, ensureLoginAsync, dispatch],
  );
};

/** For an answer whose row has gone, which else would say it. */
const notSaved = () =>
  addToast({
    toastId: "ANSWER_NOT_SAVED",
    content: t("An answer could not be saved. It is marked in its list, where you can try again."),
    timeOut: 8000,
  });
