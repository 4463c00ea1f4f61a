import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, ListItem, usePromisePortal } from "../../components";
import { confirm } from "../../components/confirm";
import { TechnicalDetailsModal } from "../../components/TechnicalDetailsModal";
import { makeCallToSupport, SUPPORT_NUMBER } from "../../core/application/support";
import { getErrorMessage } from "../../core/text/errorMessage";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { HttpError } from "../../http/httpClient";
import { selectLocationId } from "../../state/auth/deviceAuth";
import { selectHasDownloadFailed, selectStartupError, startup } from "../../state/startup";
import { OtherLocationsButton } from "../components/setup/OtherLocationsButton";
import { SetupScreen } from "../components/setup/SetupScreen";
import { isStorageRefused } from "../components/setup/startupErrorText";
import { useResetApp } from "../useResetApp";

/** Shown when the start-up has failed. "Try again" runs it from the beginning. */
export const SetupError = () => {
  const dispatch = useDispatch();
  const { showPortal } = usePromisePortal();
  const { reset, resetInProgress, enableReset } = useResetApp();
  const locationId = useSelector(selectLocationId);
  const error = useSelector(selectStartupError);
  const hasDownloadFailed = useSelector(selectHasDownloadFailed);

  /** The error that was there when somebody tried again. A failed attempt replaces it by its own. */
  const [triedAfter, setTriedAfter] = useState<unknown>(null);
  const isTrying = triedAfter !== null && (error === null || error === triedAfter);
  const tryAgain = () => {
    setTriedAfter(error);
    dispatch(startup());
  };

  // Tries again by itself when the connection is back, so that nobody has to wait beside the tablet.
  const isOffline = useIsOffline();
  const wasOffline = useRef(isOffline);
  const goOn = useEffectEvent(() => {
    if (wasOffline.current && !isOffline && hasDownloadFailed) tryAgain();
    wasOffline.current = isOffline;
  });
  useEffect(() => goOn(), [isOffline]);

  const downloadAgain = async () => {
    const isWanted = await confirm({
      title: t("Download the location again?"),
      text: t(
        "The location's data on this device is set aside and downloaded anew. Answers that have not reached the server yet are kept and sent afterwards.",
      ),
      confirmText: t("Download again"),
    });
    if (isWanted) await reset("general_settings_reset", false);
  };
  const showDetails = () => showPortal(TechnicalDetailsModal, { message: getErrorMessage(error) });
  return (
    <SetupScreen
      isForm
      title={hasDownloadFailed ? t("The download did not finish") : t("Kevra could not start")}
      text={
        hasDownloadFailed
          ? isOffline
            ? t("What has arrived stays on this device. The rest follows as soon as there is a connection.")
            : t("What has arrived stays on this device. Trying again brings the rest.")
          : isStorageRefused(error)
            ? undefined
            : t("What was entered on this device is still there.")
      }
      footer={
        <>
          <Button
            size="large"
            loading={isTrying || resetInProgress}
            disabled={isTrying || resetInProgress}
            onPress={tryAgain}
          >
            {t("Try again")}
          </Button>
          <OtherLocationsButton outlined />
          <Button asLink onPress={showDetails}>
            {t("View details")}
          </Button>
        </>
      }
    >
      <ListItem
        left="phone"
        title={t("Call support")}
        description={SUPPORT_NUMBER}
        onPress={() => void makeCallToSupport(SUPPORT_NUMBER)}
      />
      {locationId && enableReset && !(error instanceof HttpError) && (
        <ListItem
          left="download"
          title={t("Download the location again")}
          description={t("When trying again does not help.")}
          onPress={() => void downloadAgain()}
        />
      )}
    </SetupScreen>
  );
};
