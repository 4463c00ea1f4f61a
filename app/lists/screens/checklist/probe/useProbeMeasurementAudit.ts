import { useEffect } from "react";
import { useDispatch, useSelector, useStore } from "react-redux";
import { cancelAudit, completeAudit } from "../../../../bluetooth/state/probeActions";
import { currentItemSelector, selectIsProbeAuditing } from "../../../../bluetooth/state/probeSelectors";
import { usePromisePortal } from "../../../../components";
import type { State } from "../../../../core/store/state";
import { ItemAuditDrawer } from "../../../../items/saving/ItemAuditDrawer";
import { saveItemChange } from "../../../../items/saving/saveItemChange";
import { forgetAnswer, getUnsavedAnswer } from "../../../../items/saving/unsavedAnswers";
import { tellAnsweredByOthers } from "../../../../items/saving/useItemAuditing";
import { selectAuthedPersonId } from "../../../../state/auth/personAuth";

/**
 * Asks for a reason when a record replaces another person's answer. The recorder waits for it, until that person is signed
 * out: then it has left the value with its item, and the reason is for that.
 */
export const useProbeMeasurementAudit = (): void => {
  const dispatch = useDispatch();
  const store = useStore<State>();
  const { showPortalAsync } = usePromisePortal();
  const isAuditing = useSelector(selectIsProbeAuditing);
  useEffect(() => {
    if (!isAuditing) return;
    const item = currentItemSelector(store.getState());
    void showPortalAsync(ItemAuditDrawer).then(({ cancelled, data }) => {
      if (selectIsProbeAuditing(store.getState())) {
        dispatch(cancelled ? cancelAudit() : completeAudit(data.value));
        return;
      }
      if (!item) return;
      const left = getUnsavedAnswer(item.id)?.changes;
      if (!left || left.personId !== selectAuthedPersonId(store.getState())) {
        if (!cancelled) tellAnsweredByOthers(item);
      } else if (cancelled) forgetAnswer(item.id);
      else
        void saveItemChange({ itemResult: item, changes: { ...left, auditComment: data.value }, dispatch });
    });
  }, [isAuditing, dispatch, store, showPortalAsync]);
};
