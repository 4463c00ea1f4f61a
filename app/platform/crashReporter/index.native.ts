import { type NativeModule, requireOptionalNativeModule } from "expo";
import { Platform } from "react-native";
import { clock } from "../clock";
import { writeAtOnce } from "../files";
import { CRASH_LOGS_DIR, type CrashReporter } from "./types";

export * from "./types";

interface CrashReporterModule extends NativeModule {
  log(message: string): void;
  recordError(name: string, message: string, stack: string): void;
  setAttributes(attributes: Readonly<Record<string, string>>): void;
}

/** The script engine, which reports rejected promises only when it is asked to. */
interface Engine {
  enablePromiseRejectionTracker?(options: {
    readonly allRejections: boolean;
    readonly onUnhandled: (id: number, reason: unknown) => void;
  }): void;
}

const native = requireOptionalNativeModule<CrashReporterModule>("CrashReporter");

/** For the maker's people, who read it on the device itself. */
const leaveCrashLog = (error: unknown): void => {
  const text = error instanceof Error ? (error.stack ?? error.message) : String(error);
  try {
    writeAtOnce(`${CRASH_LOGS_DIR}/crash-${Math.floor(clock.now() / 1000)}.txt`, text);
  } catch {
    // A full disk must not hide the error itself.
  }
};

export const crashReporter: CrashReporter = {
  log: (message) => native?.log(message),
  recordError: ({ name, message, stack = "" }) => native?.recordError(name, message, stack),
  setAttributes: (attributes) => native?.setAttributes(attributes),
  onUncaught(listener) {
    const goOn = ErrorUtils.getGlobalHandler();
    ErrorUtils.setGlobalHandler((error: unknown, isFatal) => {
      if (isFatal && Platform.OS === "android") leaveCrashLog(error);
      listener(error);
      goOn(error, isFatal);
    });
    // While developing, the system's own listener is there and shows them.
    if (__DEV__) return;
    const engine: Engine | null = HermesInternal;
    engine?.enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_id, reason) => listener(reason),
    });
  },
};
