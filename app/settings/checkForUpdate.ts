import { PromisePortal } from "../components";
import { AlertModal } from "../components/AlertModal";
import SnackbarManager from "../components/snackbar/SnackbarManager";
import { openAppStore } from "../core/application/openAppStore";
import { onError } from "../core/logging";
import { t } from "../core/translator";
import { findUpdate } from "../device/versions/findUpdate";
import { kiosk } from "../platform/kiosk";
import { updates } from "../platform/updates";
import { mayLoseAll } from "../router";

const tellFailure = (error: unknown): void => {
  onError("UPDATE_CHECK_FAILED", error);
  PromisePortal.showPortal(AlertModal, {
    title: t("Update Error"),
    text: t("Kevra is unable to install the update. Please check your network connection."),
  });
};

/** The application restarts with the new version, so it asks first about what would be lost. */
const offerUpdate = (install: () => Promise<unknown>): void => {
  const installOrStay = async () => (await mayLoseAll()) && install();
  PromisePortal.showPortal(AlertModal, {
    title: t("Update available"),
    text: t("A Kevra update is available. Would you like to install it?"),
    dismissText: t("Later"),
    action: { text: t("Install"), onPress: () => void installOrStay().catch(tellFailure) },
  });
};

const promptStoreUpdate = (): void => offerUpdate(openAppStore);

/**
 * The app restarts by itself once the update is installed. The notice stays until then, so that nobody begins something
 * that the restart would discard.
 */
const installOverTheAir = async (): Promise<void> => {
  SnackbarManager.show(t("The update is on its way. Kevra restarts by itself."), {
    duration: SnackbarManager.USER_DISMISS,
  });
  try {
    if ((await updates.install()) !== "done") throw new Error("The update is gone");
  } catch (error) {
    SnackbarManager.hide();
    throw error;
  }
};

const promptOTAUpdate = (): void => offerUpdate(installOverTheAir);

const tellNoUpdate = (): void =>
  PromisePortal.showPortal(AlertModal, {
    title: t("No update available"),
    text: t("Your app is up-to-date"),
  });

/** Looks for a newer version and offers it, or tells that there is none. Never throws. */
export const checkForUpdate = async (): Promise<void> => {
  try {
    const road = await findUpdate();
    if (road === "store") promptStoreUpdate();
    else if (road === "overTheAir") promptOTAUpdate();
    else if (road === "launcher") await kiosk.updateCheckViaLauncher("kevra");
    else tellNoUpdate();
  } catch (error) {
    tellFailure(error);
  }
};
