import type { CrashReporter } from "./types";

export * from "./types";

/** Only reports errors that nobody has caught. A browser has no crash reports, so the log has everything. */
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
