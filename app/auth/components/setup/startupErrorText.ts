import { DEVICE_DELETED_STATUS_CODE } from "../../../core/constants";
import { getFullDeviceText } from "../../../core/fullDevice";
import { t } from "../../../core/translator";
import { DatabaseReplacedError, NewerDatabaseError } from "../../../database";
import { hasStatus } from "../../../http/hasStatus";
import { HttpError } from "../../../http/httpClient";
import { DatabaseDamagedError } from "../../../platform/sqlite";
import type { DeviceAuthState } from "../../../state/auth/deviceAuth";

/** The text for the last failure, as the person at the device can understand it, or null. */
export const getStartupErrorText = (error: unknown, connection: DeviceAuthState): string | null => {
  if (error == null) return null;
  if (error instanceof HttpError)
    return error.response
      ? t("There was a Kevra server error. Please try again.")
      : t("There was a network error. Please check your internet connection and try again.");
  const fullDevice = getFullDeviceText(error);
  if (fullDevice) return fullDevice;
  // Browsers throw this error when they refuse any kind of storage.
  if (error instanceof Error && error.name === "SecurityError")
    return t(
      "This browser does not let Kevra store anything. Allow cookies and site data for this address, then load the page again.",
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
