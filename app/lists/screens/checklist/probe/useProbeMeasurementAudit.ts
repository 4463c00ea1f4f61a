import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { cancelAudit, completeAudit } from "../../../../bluetooth/state/probeActions";
import { selectIsProbeAuditing } from "../../../../bluetooth/state/probeSelectors";
import { usePromisePortal } from "../../../../components";
import { ItemAuditDrawer } from "../../../../items/saving/ItemAuditDrawer";

/** Asks for a reason when a record replaces another person's answer. The recorder waits for it. */
export const useProbeMeasurementAudit = (): void => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const isAuditing = useSelector(selectIsProbeAuditing);
  useEffect(() => {
    if (!isAuditing) return;
    void showPortalAsync(ItemAuditDrawer).then(({ cancelled, data }) =>
      dispatch(cancelled ? cancelAudit() : completeAudit(data.value)),
    );
  }, [isAuditing, dispatch, showPortalAsync]);
};
