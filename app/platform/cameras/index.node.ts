import type { AvailableCameras, CameraPosition } from "./types";

export type * from "./types";

let cameras: readonly CameraPosition[] = [];

export const availableCameras: AvailableCameras = async () => cameras;

export const testCameras = {
  set(positions: readonly CameraPosition[]): void {
    cameras = positions;
  },
};
