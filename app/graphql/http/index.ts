export { apiClient, plainClient } from "./apiClient";
export { AUTH_KEY_ID_HEADER, AUTH_TOKEN_HEADER, AuthHttpClient, getResponseToken } from "./authHttpClient";
export { isOnline, isServerReachable } from "./connectivity";
export {
  type AuthCodesAnswer,
  DeviceHttpClient,
  type DeviceStatusAnswer,
  type UploadInfo,
} from "./deviceHttpClient";
export { type Endpoint, request } from "./endpoint";
export { HttpError, type HttpOptions, HttpRequestErrorMessage, type HttpResponse } from "./httpClient";
export { isRecord, type JsonRecord } from "./json";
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
export {
  getAuthUrl,
  getGraphQLApiUrl,
  getGrantsUrl,
  getPersonalAuthUrl,
  getRefreshTokenUrl,
  getSocketSyncUrl,
} from "./urls";
export { onUnsupportedAppVersion } from "./versionGate";
