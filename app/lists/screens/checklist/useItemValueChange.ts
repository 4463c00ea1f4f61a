import { useCallback } from "react";
import { useDispatch } from "react-redux";
import { useAuth } from "../../../auth/components/AuthProvider";
import { addToast } from "../../../core/toaster";
import { t } from "../../../core/translator";
import { useMutation } from "../../../graphql/client";
import type { ItemChanges, OnItemValueChange } from "../../components/itemChange";
import { isItemShown, trackAnswer } from "../../components/unsavedAnswers";
import { updateListInstanceFromItemResultChangeFieldsBuilder } from "../../engine/answers/fieldsBuilder";
import type { updateItemResultsMutation as Mutation } from "./__generated__/updateItemResultsMutation.graphql";
import { updateItemResultsMutation, userOptimisticUpdatersListItem } from "./updateItemResults";

/** The road of an answer: somebody is signed in, it shows, it is written. */
export const useItemValueChange = (): OnItemValueChange => {
  const mutations = useMutation();
  const { ensureLoginAsync } = useAuth();
  const dispatch = useDispatch();

  return useCallback(
    async (itemResultId: string, changes: ItemChanges) => {
      if (!(await ensureLoginAsync())) return;
      const { resultDouble, resultText, itemCompletionTimestamp } =
        updateListInstanceFromItemResultChangeFieldsBuilder({
          payload: { itemId: itemResultId, ...changes },
        });
      const isSaved = await trackAnswer(itemResultId, changes, async () => {
        const { error } = await mutations.commitMutationAsync<Mutation>({
          mutation: updateItemResultsMutation,
          variables: { itemResults: [{ itemResultId, resultDouble, resultText, itemCompletionTimestamp }] },
          optimisticUpdater: userOptimisticUpdatersListItem(itemResultId, changes),
        });
        if (error) throw error;
      });
      if (!isSaved && !isItemShown(itemResultId)) dispatch(notSaved());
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
