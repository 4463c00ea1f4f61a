import { DEVICE_DELETED_STATUS_CODE } from "../../core/constants";
import { t } from "../../core/translator";
import { HttpError } from "../../graphql/http/httpClient";

/** What the last failure means to the person in front of the device, or null. */
export const getStartupErrorText = (error: unknown, statusCode: number | string | null): string | null => {
  if (error == null) return null;
  if (error instanceof HttpError)
    return error.response
      ? t("There was a Kevra server error. Please try again.")
      : t("There was a network error. Please check your internet connection and try again.");
  if (String(statusCode) === String(DEVICE_DELETED_STATUS_CODE)) return null;
  return t("Something went wrong. Please try again.");
};
