import { join } from "node:path";

/** A camera that shows a shelf with a QR code, allowed without a question. */
const FAKE_CAMERA = [
  "--use-fake-device-for-media-stream",
  "--use-fake-ui-for-media-stream",
  `--use-file-for-fake-video-capture=${join(import.meta.dirname, "../platform/camera/fakeCamera.mjpeg")}`,
];

/** Code runs a few times in a test, and optimising it takes longer than that. */
const PLAIN_CODE = "--js-flags=--no-maglev --no-opt --liftoff-only";

/**
 * Without it, the page waits for its last frame to be painted before it begins the next one. Now and then that was for
 * ever.
 */
const ALWAYS_ANSWERS = "--disable-main-frame-before-activation";

/** For every Chromium that tests start. */
export const SWITCHES: readonly string[] = [...FAKE_CAMERA, PLAIN_CODE, ALWAYS_ANSWERS];
