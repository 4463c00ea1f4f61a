export { DeviceOutOfRange, LocationUnknown, NoLocationAccess } from "./messages";
export { selectIsDeviceInGeofenceRange, selectSystemGeolocationInfo, useCheckPermission } from "./position";
