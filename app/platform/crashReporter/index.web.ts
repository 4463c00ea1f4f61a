import type { CrashReporter } from "./types";

export type * from "./types";

/** A page that crashes leaves nothing behind but the log. */
export const crashReporter: CrashReporter = { log() {}, recordError() {}, setAttributes() {} };
