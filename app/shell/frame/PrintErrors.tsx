import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { closeErrorModal, openErrorModal, selectToldError } from "../../printing/state/printerQueue";

/** Tells of failed prints on whatever screen people are, one after the other. */
export const PrintErrors = () => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const failure = useSelector(selectToldError);
  useEffect(() => {
    if (!failure) return;
    let untilSettingsClose: Promise<void> | undefined;
    const show = async () => {
      const { PrintErrorModalContainer } =
        await import("../../printers/components/status/PrintErrorModalContainer");
      const { data } = await showPortalAsync(PrintErrorModalContainer, { failure });
      untilSettingsClose = data?.untilSettingsClose;
    };
    void openOrTell(show).then(async () => {
      dispatch(closeErrorModal());
      await untilSettingsClose;
      dispatch(openErrorModal());
    });
  }, [failure, showPortalAsync, dispatch]);
  return null;
};
