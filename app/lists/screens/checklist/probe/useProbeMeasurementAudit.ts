import { useEffect } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { cancelAudit, completeAudit } from "../../../../bluetooth/state/probeActions";
import { currentItemSelector, selectIsProbeAuditing } from "../../../../bluetooth/state/probeSelectors";
import type { State } from "../../../../core/store/state";
import { saveItemChange } from "../../../../items/saving/saveItemChange";
import { getUnsavedAnswer } from "../../../../items/saving/unsavedAnswers";
import { useReasonQuestion } from "../../../../items/saving/useItemAuditing";

/**
 * Asks for a reason when a record replaces another person's answer. The recorder waits for it, until that person is signed
 * out: then it has left the value with its item, and the reason is for that.
 */
export const useProbeMeasurementAudit = (): void => {
  const dispatch = useDispatch();
  const store = useStore<State>();
  const askReason = useReasonQuestion();
  const isAuditing = useSelector(selectIsProbeAuditing);
  useEffect(() => {
    const item = isAuditing && currentItemSelector(store.getState());
    if (!item) return;
    void askReason(item, { isTyped: true }).then(({ reason, hasLeft }) => {
      if (!hasLeft) {
        dispatch(reason === undefined ? cancelAudit() : completeAudit(reason));
        return;
      }
      const left = getUnsavedAnswer(item.id)?.changes;
      if (left && reason !== undefined)
        void saveItemChange({ itemResult: item, changes: { ...left, auditComment: reason }, dispatch });
    });
  }, [isAuditing, dispatch, store, askReason]);
};
