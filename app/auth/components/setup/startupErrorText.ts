import { DEVICE_DELETED_STATUS_CODE } from "../../../core/constants";
import { getFullDeviceText } from "../../../core/fullDevice";
import { t } from "../../../core/translator";
import { DatabaseReplacedError, NewerDatabaseError } from "../../../database";
import { hasStatus } from "../../../http/hasStatus";
import { HttpError } from "../../../http/httpClient";
import { FilesRefusedError } from "../../../platform/files";
import { DatabaseDamagedError } from "../../../platform/sqlite";
import type { DeviceAuthState } from "../../../state/auth/deviceAuth";

/** Whether the browser stores nothing here. Some say so with an error of their own, as all do where site data is blocked. */
export const isStorageRefused = (error: unknown): boolean =>
  error instanceof FilesRefusedError || (error instanceof Error && error.name === "SecurityError");

/** The text for the last failure, as the person at the device can understand it, or null. */
export const getStartupErrorText = (error: unknown, connection: DeviceAuthState): string | null => {
  if (error == null) return null;
  if (error instanceof HttpError)
    return error.response
      ? t("There was a Kevra server error. Please try again.")
      : t("There was a network error. Please check your internet connection and try again.");
  const fullDevice = getFullDeviceText(error);
  if (fullDevice) return fullDevice;
  if (isStorageRefused(error))
    return t(
      "Kevra can't keep its data in this browser. Open Kevra in the browser's latest version, in a window that isn't private and may store data.",
    );
  if (error instanceof DatabaseDamagedError)
    return t(
      "Some of the data on this device can't be read any more. It is downloaded again as soon as there is a connection.",
    );
  if (error instanceof DatabaseReplacedError)
    return t(
      "Some of the data on this device can't be read any more. It is downloaded again as soon as there is a connection. What you entered is kept.",
    );
  if (error instanceof NewerDatabaseError)
    return t(
      "The data on this device comes from a newer version of Kevra. Please install the latest version.",
    );
  if (hasStatus(connection, DEVICE_DELETED_STATUS_CODE)) return null;
  return t("Something went wrong. Please try again.");
};
