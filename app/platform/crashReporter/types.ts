/** The folder with a text file for each crash, on platforms that write them. */
export const CRASH_LOGS_DIR = "crashLogs";

/** Gathers what a report of a crash should hold. Where no reporter is built in, the log alone has it. */
export interface CrashReporter {
  log(message: string): void;
  /** An error that did not end the application. */
  recordError(error: Error): void;
  setAttributes(attributes: Readonly<Record<string, string>>): void;
  /** Reports errors that nobody has caught. The system still does with them what it does without a listener. */
  onUncaught(listener: (error: unknown) => void): void;
}
