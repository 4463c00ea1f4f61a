// Devices cannot tell their position yet. Until they can, what is open only inside a geofence stays closed.

interface Position {
  readonly latitude: number;
  readonly longitude: number;
  /** Metres. */
  readonly accuracy: number;
}

/** Whether people let the application know that: "granted", another answer, or null before there is one. */
export const useCheckPermission = (_kind: "LOCATION"): string | null => null;

/** The last position of the device. */
export const selectSystemGeolocationInfo = (_state: unknown): Position | null => null;

export const selectIsDeviceInGeofenceRange = (_state: unknown): boolean => false;
