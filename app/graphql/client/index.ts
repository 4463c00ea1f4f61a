// What screens read and write with. Modules that Node runs without React import the files themselves.

export { getConnectionNodes } from "./connections";
export { getCurrentModeInput } from "./currentMode";
export { EnvironmentContext, EnvironmentProvider } from "./EnvironmentContext";
export { localEnvironment, onlineEnvironment } from "./environments";
export { fetchQueryData } from "./fetchQueryData";
export type { Commit } from "./intention";
export { orUnknown } from "./orUnknown";
export { useOwner } from "./owner";
export { QueryState } from "./QueryState";
export { RecordPage } from "./RecordPage";
export { UNAUTHORIZED } from "./readAnswer";
export { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
export { useIsOffline } from "./useIsOffline";
export { useLatestAnswer } from "./useLatestAnswer";
export { useLiveQuery, usePollingQuery } from "./useLiveQuery";
export { type Query, useQuery } from "./useQuery";
export { useReadAgain } from "./useReadAgain";
export { useRepositories } from "./useRepositories";
export { type SaveFailure, useSave, type WithoutRetry } from "./useSave";
