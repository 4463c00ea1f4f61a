import { UNSUPPORTED_APP_VERSION } from "../core/constants";

const code = String(UNSUPPORTED_APP_VERSION);

let showUpdateDialog: (() => void) | undefined;

/** Sets the function that shows the dialog. It comes from the screens, which this module can't import. */
export const onUnsupportedAppVersion = (show: () => void): void => {
  showUpdateDialog = show;
};

/**
 * Shows the dialog if the server no longer supports this version. `value` is a status or an error text; 470 says so.
 */
export const handleUnsupportedAppVersion = (value: unknown): void => {
  if (typeof value !== "string" && typeof value !== "number") return;
  const text = String(value).toLowerCase();
  if (text === code || text.includes(`error ${code}`)) showUpdateDialog?.();
};
