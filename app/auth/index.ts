export { hydrateStoredLocations, setLocationAccessTime } from "../credentials/storedLocations";
export { downloadApprove, selectIsPersonalOrEmployeeDevice } from "../state/auth/deviceAuth";
export { SETUP_ROUTES } from "../router/setupRoutes";
export { getDeviceConnection } from "./tasks/deviceConnection";
export { authRoot } from "./tasks/rootTask";
export { autoLoginPerson } from "./tasks/session";
export { refreshGraphQLCredentials, updateGraphQLToken } from "../credentials/tokens";
