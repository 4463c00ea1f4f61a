import { useEffect, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useStable } from "../../../components/useStable";
import { t } from "../../../core/translator";
import { clearError, selectIsPrintErrorShown, selectPrintError } from "../../../printing/state/printerQueue";
import { useOpenPrintQueue } from "./useOpenPrintQueue";

/** Tells of labels that failed in the queue, once for all that fail while it does. */
export const PrintStatusBar = () => {
  const dispatch = useDispatch();
  const openPrintQueue = useStable(useOpenPrintQueue());
  const hasFailed = useSelector(selectPrintError).message !== "";
  // A window that explains a failure says more.
  const isExplained = useSelector(selectIsPrintErrorShown);
  // So was what failed before this was here.
  const wasExplained = useRef(hasFailed);
  useEffect(() => {
    if (isExplained) wasExplained.current = true;
    if (!hasFailed || isExplained) return;
    const finish = () => dispatch(clearError());
    if (wasExplained.current) finish();
    else
      SnackbarManager.show(t("Some labels failed to print."), {
        action: { text: t("PRINT QUEUE"), onPress: openPrintQueue },
        onFinished: finish,
      });
    wasExplained.current = false;
  }, [hasFailed, isExplained, dispatch, openPrintQueue]);
  useEffect(() => SnackbarManager.hide, []);
  return null;
};
