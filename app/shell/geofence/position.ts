// Devices cannot tell their position yet. Until they can, what is open only inside a geofence stays closed.

export { selectSystemGeolocationInfo } from "../../device/state/system";
export { selectIsDeviceInGeofenceRange } from "../../settings/state/selectors";

/** Whether people let the application know that: "granted", another answer, or null before there is one. */
export const useCheckPermission = (_kind: "LOCATION"): string | null => null;
