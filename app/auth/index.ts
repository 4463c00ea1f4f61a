export { hydrateStoredLocations, setLocationAccessTime } from "../credentials/storedLocations";
export { APPROVED_FOR_INITIAL_DOWNLOAD, SETUP_ROUTES } from "../state/auth/actions";
export { selectIsPersonalOrEmployeeDevice } from "../state/auth/deviceAuth";
export { getDeviceConnection } from "./state/deviceConnection";
export { authRoot } from "./state/rootTask";
export { autoLoginPerson } from "./state/session";
export { refreshGraphQLCredentials, updateGraphQLToken } from "../credentials/tokens";
