import { createAction } from "@reduxjs/toolkit";
import type { Dispatch } from "redux";
import { device } from "../../platform/device";
import { links } from "../../platform/links";
import { getNewVersion } from "../application/openAppStore";
import { SUPPORT_NUMBER, SupportArticle } from "../application/support";
import { logGeneral } from "../logging";
import { t } from "../translator";

/**
 * A notice at the bottom of every screen. A toast tells what happened by itself and stands beside others; what answers a
 * press is a snackbar (`SnackbarManager`), which the next one replaces.
 */
export interface Toast {
  /** At most one toast of an id shows. */
  readonly toastId: string | number;
  /** Translated. */
  readonly content: string;
  readonly buttons?: readonly ToastButton[];
  /** Milliseconds after which it leaves by itself. */
  readonly timeOut?: number;
  readonly hideDismiss?: boolean;
  readonly textAlign?: "center";
}

interface ToastButton {
  readonly title: string;
  readonly onPress: (dispatch: Dispatch) => void;
  /** The address of a help page that opens with the press. */
  readonly page?: string;
}

type NewToast = Omit<Toast, "toastId"> & Partial<Pick<Toast, "toastId">>;

/** Takes the name of a predefined toast too. */
export const addToast = createAction("ADD_TOAST", (toast: NewToast | string) => ({
  payload: { toast: typeof toast === "string" ? getToast(toast) : toast },
}));

export const removeToast = createAction("REMOVE_TOAST", (toastId: Toast["toastId"]) => ({
  payload: { toastId },
}));

export const removeAllToasts = createAction("REMOVE_ALL_TOASTS");

/** Notices that several places give. */
export const TOAST_ID = {
  NEW_VERSION_TOAST: "NEW_VERSION_TOAST",
  LONG_STARTUP_TIME: "LONG_STARTUP_TIME",
  LONG_TIME_NO_SYNCING: "LONG_TIME_NO_SYNCING",
  PRINTER_FIRMWARE_UPDATE_COMPLETE: "PRINTER_FIRMWARE_UPDATE_COMPLETE",
  PRINTER_REBOOT_COMPLETE: "PRINTER_REBOOT_COMPLETE",
  TIMEZONE_DIFFERENCE: "TIMEZONE_DIFFERENCE",
} as const;

/** Opens something outside the application. If that fails, a toast says so. */
export const attemptOrTell = async (
  dispatch: Dispatch,
  work: () => Promise<unknown>,
  failure: string,
): Promise<void> => {
  try {
    if ((await work()) !== "unavailable") return;
  } catch (error) {
    logGeneral.error("TOAST_ACTION_FAILED", error);
  }
  dispatch(addToast({ toastId: failure, content: failure, timeOut: 6000 }));
};

const getOutOfDateToast = (): Toast => ({
  toastId: TOAST_ID.NEW_VERSION_TOAST,
  content: t("Your app is out of date. Please update to the latest version in your app store."),
  buttons: [
    {
      title: t("UPDATE"),
      onPress: (dispatch) =>
        void attemptOrTell(dispatch, getNewVersion, t("The update cannot be had yet. Try again later.")),
    },
  ],
});

const getLongStartupToast = (): Toast => ({
  toastId: TOAST_ID.LONG_STARTUP_TIME,
  content: t("Kevra is running slow on this device. Review recommended devices."),
  buttons: [
    {
      title: t("VIEW"),
      onPress: (dispatch) => dispatch(removeToast(TOAST_ID.LONG_STARTUP_TIME)),
      page: SupportArticle.RECOMMENDED_DEVICES_URL,
    },
  ],
});

const getLongTimeSyncingToast = (): Toast => ({
  toastId: TOAST_ID.LONG_TIME_NO_SYNCING,
  content: t("Your app has not synced in 48 hours. Please sync for latest information"),
  buttons: [],
});

export const getPrinterFirmwareCompleteToast = (
  printerId?: string,
  printerName = "",
  succeeded = false,
): Toast => ({
  toastId: `${TOAST_ID.PRINTER_FIRMWARE_UPDATE_COMPLETE}:${printerId}`,
  content: succeeded
    ? t("%{printerName}'s firmware has successfully been updated. You may begin printing now.", {
        printerName,
      })
    : t(
        "%{printerName}'s firmware failed to update. Please contact Kevra Support at %{supportNumber} for additional help.",
        { printerName, supportNumber: SUPPORT_NUMBER },
      ),
});

/** Milliseconds, for news with which nobody has to do anything. */
const LONG_ENOUGH_TO_READ = 8000;

export const getPrinterRebootCompleteToast = (printerId?: string, printerName = ""): Toast => ({
  toastId: `${TOAST_ID.PRINTER_REBOOT_COMPLETE}:${printerId}`,
  content: t('Printer "%{printerName}" rebooted successfully.', { printerName }),
  timeOut: LONG_ENOUGH_TO_READ,
});

const getTimezoneDifferenceToast = (): Toast => ({
  toastId: TOAST_ID.TIMEZONE_DIFFERENCE,
  content: t(
    "Your device's timezone is different from the timezone set on the company level. Please have an administrator correct the issue.",
  ),
  buttons:
    device.info.platform === "android"
      ? [
          {
            title: t("SETTINGS"),
            onPress: (dispatch) =>
              void attemptOrTell(
                dispatch,
                () => links.openDateTimeSettings(),
                t("The settings could not be opened."),
              ),
          },
        ]
      : [],
});

const PREDEFINED = {
  NEW_VERSION_TOAST: getOutOfDateToast,
  LONG_STARTUP_TIME: getLongStartupToast,
  LONG_TIME_NO_SYNCING: getLongTimeSyncingToast,
  PRINTER_FIRMWARE_UPDATE_COMPLETE: getPrinterFirmwareCompleteToast,
  PRINTER_REBOOT_COMPLETE: getPrinterRebootCompleteToast,
  TIMEZONE_DIFFERENCE: getTimezoneDifferenceToast,
} as const;

type Predefined = typeof PREDEFINED;

/** No toast for an id that has none. */
export function getToast<Id extends keyof Predefined>(id: Id, ...args: Parameters<Predefined[Id]>): Toast;
export function getToast(id: string): Toast | undefined;
export function getToast(id: string, ...args: readonly unknown[]): Toast | undefined {
  const build = Object.hasOwn(PREDEFINED, id) ? PREDEFINED[id as keyof Predefined] : undefined;
  return (build as ((...given: readonly unknown[]) => Toast) | undefined)?.(...args);
}
