export { apiClient, plainClient } from "./apiClient";
export { AUTH_KEY_ID_HEADER, AUTH_TOKEN_HEADER, AuthHttpClient, getResponseToken } from "./authHttpClient";
export { isOnline, isServerReachable } from "./connectivity";
export { DeviceHttpClient, type UploadInfo } from "./deviceHttpClient";
export { HttpError, HttpRequestErrorMessage, type HttpResponse } from "./httpClient";

export {
  type ChangedRecords,
  type InitialSyncAnswer,
  type InitialSyncSummary,
  type RefusedRecord,
  type SyncDownAnswer,
  SyncHttpClient,
  type SyncUpAnswer,
  type TableRows,
} from "./syncHttpClient";
export { getAuthUrl, getGraphQLApiUrl, getSocketSyncUrl } from "./urls";
export { onUnsupportedAppVersion } from "./versionGate";
