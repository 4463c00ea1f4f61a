import { useEffect, useRef, useState } from "react";
import type { ResetOrigin } from "../../../auth/reset";
import { useResetApp } from "../../../auth/useResetApp";
import type { PopupProps } from "../../../components";
import { attempt } from "../../../core/async/attempt";
import { t } from "../../../core/translator";
import { DeviceHttpClient } from "../../../http/deviceHttpClient";
import { useLastSync } from "../../../sync/components/useLastSync";
import { useUnsent } from "../useUnsent";
import { ResetConfirmSheet } from "./ResetConfirmSheet";
import { WarningModal } from "./WarningModal";

const LONGEST_WAIT = 10_000;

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
  const { reset, resetInProgress, enableReset } = useResetApp();
  const { unsent, count } = useUnsent();
  const lastSyncTime = useLastSync();
  const [isAsking, setIsAsking] = useState(false);
  const [isServerGone, setIsServerGone] = useState(false);
  const isWaiting = unsent?.isWaiting ?? false;
  const question = useRef<AbortController>(null);
  // Whoever closes it while the server is asked has changed their mind.
  useEffect(() => () => question.current?.abort(), []);
  const handleReset = async () => {
    const { signal } = (question.current = new AbortController());
    setIsAsking(true);
    // A network alone neither brings the data back nor tells the server that the device leaves.
    const isThere = await attempt("NO_RESET_WITHOUT_SERVER", () =>
      DeviceHttpClient.checkIn({ timeout: LONGEST_WAIT, signal }),
    );
    if (isThere && !(await count()).isWaiting) await reset(origin, renewAuthDeviceKey);
    setIsServerGone(!isThere);
    setIsAsking(false);
  };
  if (!unsent) return null;
  if (isWaiting && !resetInProgress)
    return <WarningModal warningText={needsSyncWarning} lastSyncTime={lastSyncTime} close={cancel} />;
  if ((!enableReset || isServerGone) && !resetInProgress)
    return <WarningModal warningText={noInternetWarning} close={cancel} />;
  return (
    <ResetConfirmSheet
      open={open}
      cancelAction={cancel}
      requestClose={requestClose}
      performResetAction={() => void handleReset()}
      resetInProgress={isAsking || resetInProgress}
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
