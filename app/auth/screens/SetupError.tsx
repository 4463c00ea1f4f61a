import { useDispatch, useSelector } from "react-redux";
import { Button, usePromisePortal } from "../../components";
import { startup } from "../../core/startup";
import { t } from "../../core/translator";
import { DownloadAgainDialog } from "../components/DownloadAgainDialog";
import { SetupScreen } from "../components/SetupScreen";
import { resetApp } from "../reset";
import { selectLocationId } from "../state/deviceAuth";

/** Start-up could not go on. Trying again runs all of it anew. */
export const SetupError = () => {
  const dispatch = useDispatch();
  const { showPortalAsync } = usePromisePortal();
  const locationId = useSelector(selectLocationId);

  const downloadAgain = async () => {
    const { cancelled } = await showPortalAsync(DownloadAgainDialog);
    if (!cancelled) await resetApp("general_settings_reset", false);
  };
  return (
    <SetupScreen
      title={t("Kevra could not start")}
      text={t("What was entered on this device is still there.")}
      footer={
        <>
          <Button size="large" onPress={() => dispatch(startup())}>
            {t("Try again")}
          </Button>
          {locationId && (
            <Button asLink onPress={() => void downloadAgain()}>
              {t("It keeps happening")}
            </Button>
          )}
        </>
      }
    />
  );
};
