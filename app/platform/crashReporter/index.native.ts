import { type NativeModule, requireOptionalNativeModule } from "expo";
import type { CrashReporter } from "./types";

export type * from "./types";

interface CrashReporterModule extends NativeModule {
  log(message: string): void;
  recordError(name: string, message: string, stack: string): void;
  setAttributes(attributes: Readonly<Record<string, string>>): void;
}

const native = requireOptionalNativeModule<CrashReporterModule>("CrashReporter");

export const crashReporter: CrashReporter = {
  log: (message) => native?.log(message),
  recordError: ({ name, message, stack = "" }) => native?.recordError(name, message, stack),
  setAttributes: (attributes) => native?.setAttributes(attributes),
};
