import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { cancelAudit, completeAudit } from "../../../../bluetooth/state/probeActions";
import { selectIsProbeAuditing } from "../../../../bluetooth/state/probeSelectors";
import { usePromisePortal } from "../../../../components";
import { ItemAuditDrawer } from "../../../../items/saving/ItemAuditDrawer";

/** Asks why a record changes what another person entered. The recorder waits for the answer. */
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
