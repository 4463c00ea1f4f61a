import { createListeners } from "../../platform/listeners";
import { isDev } from "./isDev";

export type LogFields = Readonly<Record<string, unknown>>;

export interface LogEntry {
  /** Milliseconds since 1970. */
  readonly time: number;
  readonly log: string;
  readonly level: "info" | "error";
  readonly signature: string;
  readonly fields: LogFields;
}

const KEPT = 1000;
const entries: LogEntry[] = [];
const added = createListeners<LogEntry>();

/** The latest entries of this run, oldest first. */
export const recentEntries = (): readonly LogEntry[] => [...entries];

/** The listener must neither wait nor fail: whoever logs is in the middle of something. */
export const onEntry = added.add;

export const addEntry = (entry: LogEntry): void => {
  entries.push(entry);
  if (entries.length > KEPT) entries.shift();
  added.tell(entry);
  if (isDev()) {
    // oxlint-disable-next-line no-console -- the one place that writes there
    console[entry.level === "error" ? "warn" : "debug"](`[${entry.log}] ${entry.signature}`, entry.fields);
  }
};
