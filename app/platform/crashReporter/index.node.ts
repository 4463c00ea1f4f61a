import type { CrashReporter } from "./types";

export * from "./types";

const attributes: Record<string, string> = {};

export const crashReporter: CrashReporter = {
  log() {},
  recordError() {},
  setAttributes: (more) => void Object.assign(attributes, more),
  onUncaught() {},
};
