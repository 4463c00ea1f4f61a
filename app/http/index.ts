export { apiClient, plainClient } from "./apiClient";
export { AUTH_TOKEN_HEADER, AuthHttpClient, getResponseToken } from "./authHttpClient";
export { DeviceHttpClient, type UploadInfo } from "./deviceHttpClient";
export { HttpError, type HttpResponse } from "./httpClient";

export { SyncHttpClient, type TableRows } from "./syncHttpClient";
export { getAuthUrl, getGraphQLApiUrl, getSocketSyncUrl } from "./urls";
export { onUnsupportedAppVersion } from "./versionGate";
