export { hydrateStoredLocations, setLocationAccessTime } from "../credentials/storedLocations";
export { downloadApprove, SETUP_ROUTES } from "../state/auth/actions";
export { selectIsPersonalOrEmployeeDevice } from "../state/auth/deviceAuth";
export { getDeviceConnection } from "./tasks/deviceConnection";
export { authRoot } from "./tasks/rootTask";
export { autoLoginPerson } from "./tasks/session";
export { refreshGraphQLCredentials, updateGraphQLToken } from "../credentials/tokens";
