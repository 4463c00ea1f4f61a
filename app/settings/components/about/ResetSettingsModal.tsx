import { useEffect } from "react";
import { useDispatch, useSelector } from "react-redux";
import type { ResetOrigin } from "../../../auth/reset";
import { useResetApp } from "../../../auth/useResetApp";
import type { PopupProps } from "../../../components";
import { t } from "../../../core/translator";
import { selectLastSynced, syncUp } from "../../../state/syncInfo";
import { useUnsent } from "../useUnsent";
import { ResetConfirmSheet } from "./ResetConfirmSheet";
import { WarningModal } from "./WarningModal";

interface Props extends PopupProps {
  readonly needsSyncWarning: string;
  readonly noInternetWarning: string;
  readonly origin: ResetOrigin;
  /** The device leaves the location. */
  readonly renewAuthDeviceKey: boolean;
  readonly willHaveReinstall?: boolean;
}

/** Deletes the open location's data after a question, or says why it must stay: nothing unsent goes, and the server has to hear. */
const ResetSettingsModal = ({
  open,
  cancel,
  requestClose,
  needsSyncWarning,
  noInternetWarning,
  origin,
  renewAuthDeviceKey,
  willHaveReinstall = false,
}: Props) => {
  const dispatch = useDispatch();
  const { reset, resetInProgress, enableReset } = useResetApp();
  const { unsent, count } = useUnsent();
  const lastSynced = useSelector(selectLastSynced);
  const isWaiting = unsent?.isWaiting ?? false;
  useEffect(() => {
    // It would go by itself, but not before somebody has paused for a while.
    if (isWaiting) dispatch(syncUp());
  }, [isWaiting, dispatch]);
  const handleReset = async () => {
    if (!(await count()).isWaiting) await reset(origin, renewAuthDeviceKey);
  };
  if (!unsent) return null;
  if (isWaiting && !resetInProgress)
    return <WarningModal warningText={needsSyncWarning} lastSyncedTimestamp={lastSynced} close={cancel} />;
  if (!enableReset && !resetInProgress)
    return <WarningModal warningText={noInternetWarning} close={cancel} />;
  return (
    <ResetConfirmSheet
      open={open}
      cancelAction={cancel}
      requestClose={requestClose}
      performResetAction={() => void handleReset()}
      resetInProgress={resetInProgress}
      willHaveReinstall={willHaveReinstall}
      failedFiles={unsent.failedFiles}
    />
  );
};

/** The device belongs to no location afterwards, and is connected anew. */
export const DisconnectLocationConfirmationModal = (props: PopupProps) => (
  <ResetSettingsModal
    {...props}
    needsSyncWarning={t(
      "You cannot disconnect from your current location until you have connected to the internet. There is information on this device that is not currently synced with the Kevra server.",
    )}
    noInternetWarning={t(
      "You cannot disconnect from your location until you have connected to the internet.",
    )}
    origin="general_settings_change_location"
    renewAuthDeviceKey
  />
);

/** The device stays at its location, and downloads its data again. */
export const ResetAppConfirmationModal = (props: PopupProps) => (
  <ResetSettingsModal
    {...props}
    needsSyncWarning={t(
      "You cannot reset until you have connected to the internet. There is information on this device that is not currently synced with the Kevra server.",
    )}
    noInternetWarning={t("You cannot reset until you have connected to the internet.")}
    origin="general_settings_reset"
    renewAuthDeviceKey={false}
    willHaveReinstall
  />
);
