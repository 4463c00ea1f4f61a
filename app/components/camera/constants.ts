export const CAMERA_TYPE = { FRONT: "front", BACK: "back" } as const;
export type CameraType = (typeof CAMERA_TYPE)[keyof typeof CAMERA_TYPE];

/** What the system answers when a permission is checked, and "undetermined" for one that was not checked yet. */
export const PERMISSION_RESULTS = {
  GRANTED: "granted",
  UNAVAILABLE: "unavailable",
  BLOCKED: "blocked",
  DENIED: "denied",
  UNDETERMINED: "undetermined",
} as const;
export type PermissionResult = (typeof PERMISSION_RESULTS)[keyof typeof PERMISSION_RESULTS];
