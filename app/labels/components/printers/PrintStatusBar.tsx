import { useEffect, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useStable } from "../../../components/useStable";
import { t } from "../../../core/translator";
import { clearError, selectIsPrintErrorShown, selectPrintError } from "../../../printing/state/printerQueue";
import { useOpenPrintQueue } from "./useOpenPrintQueue";

/** Tells that labels have failed in the queue. Further failures meanwhile don't show another message. */
export const PrintStatusBar = () => {
  const dispatch = useDispatch();
  const openPrintQueue = useStable(useOpenPrintQueue());
  const hasFailed = useSelector(selectPrintError).message !== "";
  // A window that explains the failure says more than this message.
  const isExplained = useSelector(selectIsPrintErrorShown);
  // A failure from before this was on screen is not told again either.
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
