import type { AvailableCameras } from "./types";

export type * from "./types";

const REAR = /back|rear|environment/i;

/** Browsers name cameras only to pages that may use them. One without a name looks at the person. */
export const availableCameras: AvailableCameras = async () => {
  const devices = (await navigator.mediaDevices?.enumerateDevices()) ?? [];
  return devices
    .filter(({ kind }) => kind === "videoinput")
    .map(({ label }) => (REAR.test(label) ? "rear" : "front"));
};
