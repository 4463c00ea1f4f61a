export type CameraPosition = "front" | "rear";

/** Where the device has cameras. Asks nobody for permission. */
export type AvailableCameras = () => Promise<readonly CameraPosition[]>;
