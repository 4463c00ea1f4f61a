import type { CrashReporter } from "./types";

export * from "./types";

/** A page that crashes leaves nothing behind but the log. */
export const crashReporter: CrashReporter = {
  log() {},
  recordError() {},
  setAttributes() {},
  onUncaught(listener) {
    // The browser's own notices, such as those of its observers, come without an error.
    addEventListener("error", ({ error }) => error && listener(error));
    addEventListener("unhandledrejection", ({ reason }) => listener(reason));
  },
};
