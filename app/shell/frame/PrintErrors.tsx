import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { closeErrorModal, selectIsPrintErrorShown } from "../../printing/state/printerQueue";

/** Tells of a failed print on whatever screen people are. */
export const PrintErrors = () => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const isShown = useSelector(selectIsPrintErrorShown);
  useEffect(() => {
    if (!isShown) return;
    const show = async () => {
      const { PrintErrorModalContainer } =
        await import("../../printers/components/status/PrintErrorModalContainer");
      await showPortalAsync(PrintErrorModalContainer);
    };
    void openOrTell(show).then(() => dispatch(closeErrorModal()));
  }, [isShown, showPortalAsync, dispatch]);
  return null;
};
