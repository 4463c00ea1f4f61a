export interface DevicePosition {
  /** Degrees. */
  readonly latitude: number;
  readonly longitude: number;
  /** Metres. */
  readonly accuracy: number | null;
}

/** The permission to know the position. It is "unasked" until people have answered. */
export type PositionPermission = "granted" | "denied" | "unasked";

export interface Position {
  /**
   * Reports where the device is and each move that matters; asks people whether it may, who can also allow it later. Where
   * it cannot be found out, nothing comes. Gives the function that ends it.
   */
  watch(listener: (position: DevicePosition) => void): () => void;
  /** Reports soon after subscribing and on each change. */
  subscribePermission(listener: (permission: PositionPermission) => void): () => void;
}
