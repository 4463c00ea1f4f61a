import SnackbarManager from "../components/snackbar/SnackbarManager";
import { pause } from "../core/async/pause";
import { uploadLogsAsync } from "../device/logs";

const LONGEST_WAIT = 30_000;

/** Sends the log, and fails after a while, since without a connection the upload would wait for one. */
export const sendLog = async (): Promise<void> => {
  const isSent = await Promise.race([
    uploadLogsAsync().then(() => true),
    pause(LONGEST_WAIT).then(() => false),
  ]);
  if (!isSent) throw new Error("The log service does not answer");
  SnackbarManager.show("The log has been sent.");
};

export const LOG_NOT_SENT = {
  event: "LOG_NOT_SENT",
  text: "The log could not be sent. It goes by itself once there is a connection.",
} as const;
