import { useEffect, useRef } from "react";
import { useDispatch, useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { clearError, selectIsPrintErrorShown, selectPrintError } from "../../../printing/state/printerQueue";

/** Tells of labels that failed in the queue, once for all that fail while it does. */
export const PrintStatusBar = () => {
  const dispatch = useDispatch();
  const hasFailed = useSelector(selectPrintError).message !== "";
  // A window that explains a failure says more.
  const isExplained = useSelector(selectIsPrintErrorShown);
  const wasExplained = useRef(false);
  useEffect(() => {
    if (isExplained) wasExplained.current = true;
    if (!hasFailed || isExplained) return;
    const finish = () => dispatch(clearError());
    if (wasExplained.current) finish();
    else SnackbarManager.show(t("Some labels failed to print."), { onFinished: finish });
    wasExplained.current = false;
  }, [hasFailed, isExplained, dispatch]);
  useEffect(() => SnackbarManager.hide, []);
  return null;
};
