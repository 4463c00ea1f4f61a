import { join } from "node:path";

/** A camera that shows a shelf with a QR code, allowed without a question. */
const FAKE_CAMERA = [
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
  `--use-file-for-fake-video-capture=${join(import.meta.dirname, "../platform/camera/fakeCamera.mjpeg")}`,
];

/** Code runs a few times in a test, and optimising it takes longer than that. */
const PLAIN_CODE = "--js-flags=--no-maglev --no-opt --liftoff-only";

/** For every Chromium that tests start. */
export const SWITCHES: readonly string[] = [...FAKE_CAMERA, PLAIN_CODE];
