import { defaultTimeout } from "../core/constants";
import { onError } from "../core/logging";
import { isRecord } from "../core/records/json";
import { createHttpClient, type HttpError, HttpRequestErrorMessage, type HttpResponse } from "./httpClient";
import { handleUnsupportedAppVersion } from "./versionGate";

const interceptOnSuccess = ({ data }: HttpResponse): void => {
  if (!isRecord(data)) return;
  const firstError: unknown = Array.isArray(data.errors) ? data.errors[0] : undefined;
  handleUnsupportedAppVersion(data.statusCode || (isRecord(firstError) ? firstError.message : undefined));
};

const interceptOnFailure = (error: HttpError): void => {
  if (error.message === HttpRequestErrorMessage.REQUEST_CANCELLED) return;
  handleUnsupportedAppVersion(error.response?.status);
  // Without the query, since that can contain a signature that gives access to a file.
  onError("NETWORK_REQUEST_ERROR", error, { url: error.request.url.split("?", 1)[0] });
};

/** For all requests to the application's own servers. */
export const apiClient = createHttpClient({
  timeout: defaultTimeout,
  headers: { Accept: "application/json", "Content-Type": "application/json", log_tags: "ua" },
  onSuccess: interceptOnSuccess,
  onFailure: interceptOnFailure,
});

/** For other servers, and to test the connection: adds no headers and logs nothing. */
export const plainClient = createHttpClient();
