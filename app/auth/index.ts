export { deactivateDevices, nukeApp, removeLocation, resetApp, type ResetOrigin } from "./reset";
export {
  getStoredLocations,
  hydrateStoredLocations,
  setLocationAccessTime,
} from "./credentials/storedLocations";
export { APPROVED_FOR_INITIAL_DOWNLOAD, SETUP_ROUTES } from "./state/actions";
export { selectIsPersonalOrEmployeeDevice } from "./state/deviceAuth";
export { type DeviceConnection, getDeviceConnection } from "./state/deviceConnection";
export { handleDeviceDeleted } from "./state/locations";
export { authRoot } from "./state/rootTask";
export { authSaga, autoLoginPerson } from "./state/session";
export { checkIsTokenOk, refreshGraphQLCredentials, updateGraphQLToken } from "./tokens";
