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
import { useEnsureMayDisconnect } from "./useEnsureMayDisconnect";
import { WarningModal } from "./WarningModal";

const LONGEST_WAIT = 10_000;

interface Props extends PopupProps {
  readonly needsSyncWarning: string;
  readonly noInternetWarning: string;
  readonly origin: ResetOrigin;
  /** The device leaves the location. */
  readonly renewAuthDeviceKey: boolean;
  readonly willHaveReinstall?: boolean;
  /** Asks for the right to do it. */
  readonly ensure?: () => Promise<boolean>;
}

/**
 * Asks, then deletes the data of the open location. Refuses while there are unsent changes or the server can't be
 * reached, and tells why.
 */
const ResetSettingsModal = ({
  open,
  cancel,
  requestClose,
  needsSyncWarning,
  noInternetWarning,
  origin,
  renewAuthDeviceKey,
  willHaveReinstall = false,
  ensure = async () => true,
}: Props) => {
  const { reset, resetInProgress, enableReset } = useResetApp();
  const { unsent, count } = useUnsent();
  const lastSyncTime = useLastSync();
  const [isAsking, setIsAsking] = useState(false);
  const [isServerGone, setIsServerGone] = useState(false);
  const isWaiting = unsent?.isWaiting ?? false;
  const isBusy = isAsking || resetInProgress;
  const question = useRef<AbortController>(null);
  // Closing the dialog cancels the reset, if the server has not answered yet.
  useEffect(() => () => question.current?.abort(), []);
  const handleReset = async () => {
    const { signal } = (question.current = new AbortController());
    setIsAsking(true);
    // A network alone is not enough: the server must send the data again, or hear that the device leaves.
    const isThere = await attempt("NO_RESET_WITHOUT_SERVER", () =>
      DeviceHttpClient.checkIn({ timeout: LONGEST_WAIT, signal }),
    );
    if (isThere && (await ensure()) && !(await count()).isWaiting) await reset(origin, renewAuthDeviceKey);
    setIsServerGone(!isThere);
    setIsAsking(false);
  };
  if (!unsent) return null;
  if (isWaiting && !isBusy)
    return <WarningModal warningText={needsSyncWarning} lastSyncTime={lastSyncTime} close={cancel} />;
  if ((!enableReset || isServerGone) && !isBusy)
    return <WarningModal warningText={noInternetWarning} close={cancel} />;
  return (
    <ResetConfirmSheet
      open={open}
      cancelAction={cancel}
      requestClose={requestClose}
      performResetAction={() => void handleReset()}
      resetInProgress={isBusy}
      willHaveReinstall={willHaveReinstall}
      failedFiles={unsent.failedFiles}
    />
  );
};

/** Takes the device out of its location. It has to be connected anew afterwards. */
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
    // Also here: the refusal for want of a connection turns into the question by itself, whoever stands there.
    ensure={useEnsureMayDisconnect()}
  />
);

/** Deletes the data, then downloads it again. The device stays at its location. */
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
