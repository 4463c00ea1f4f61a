import { UNSUPPORTED_APP_VERSION } from "../core/constants";

const code = String(UNSUPPORTED_APP_VERSION);

let showUpdateDialog: (() => void) | undefined;

/** The dialog belongs to the screens; whoever starts them names it here. */
export const onUnsupportedAppVersion = (show: () => void): void => {
  showUpdateDialog = show;
};

/** `value` is a status or an error text of the server; 470 says that it no longer serves this version. */
export const handleUnsupportedAppVersion = (value: unknown): void => {
  if (typeof value !== "string" && typeof value !== "number") return;
  const text = String(value).toLowerCase();
  if (text === code || text.includes(`error ${code}`)) showUpdateDialog?.();
};
