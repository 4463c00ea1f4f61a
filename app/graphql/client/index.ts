export { getConnectionNodes } from "./connections";
export { getCurrentModeInput, type ModeInput } from "./currentMode";
export { EnvironmentContext, EnvironmentProvider, type Environments } from "./EnvironmentContext";
export { localEnvironment, onlineEnvironment } from "./environments";
export { fetchQueryData } from "./fetchQueryData";
export {
  commitForPayload,
  commitMutationAsync,
  type MutationOutcome,
  MutationResponseError,
} from "./mutations";
export { OnlineOnlyWrapper, useIsOffline } from "./OnlineOnlyWrapper";
export { QueryState } from "./QueryState";
export { UNAUTHORIZED } from "./refusal";
export { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
export { type CommitConfig, type MutationOptions, useMutation } from "./useMutation";
export { useLiveQuery, usePollingQuery } from "./useLiveQuery";
export { type Query, type QueryOptions, useQuery } from "./useQuery";
export { useRepositories } from "./useRepositories";
export { useSave } from "./useSave";
