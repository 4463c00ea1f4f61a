import { type LogEntry, onEntry, recentEntries } from "../../core/logging/entries";
import { getSkarv } from "../../core/logging/registry";
import { appState } from "../../platform/appState";
import { clock, type TimerHandle } from "../../platform/clock";
import { files } from "../../platform/files";

// Stores the log in files, from which it is sent. Entries are written some time after they were made, many at a time,
// so that no tap is slowed down. When the device is full, only the newest entries are lost.

const FOLDER = "logs";
const TIME_TO_WRITE = 10_000;
/** Characters. */
const FILE_SIZE = 200_000;
const LONGEST_LINE = 20_000;
const MOST_FILES = 25;

let waiting: LogEntry[] = [];
let timer: TimerHandle;
let current: { readonly path: string; size: number } | undefined;
let made = 0;
let writing: Promise<void> = Promise.resolve();

const line = (index: string, entry: LogEntry, fields: LogEntry["fields"]): string => {
  const { time, level, signature } = entry;
  const head = { _index: index, time, level, "%sig": signature };
  try {
    const text = JSON.stringify({ ...head, ...fields });
    if (text.length <= LONGEST_LINE) return `${text}\n`;
  } catch {
    // The entry can't be written as JSON, for example because it refers to itself.
  }
  return `${JSON.stringify({ ...head, isCut: true })}\n`;
};

const toLines = (entry: LogEntry): string => {
  const log = getSkarv(entry.log);
  const { "%metric": chosen, ...fields } = entry.fields;
  const duration = "%dt" in fields ? { "%dt": fields["%dt"] } : null;
  const metric = chosen === undefined ? duration : (chosen as LogEntry["fields"] | null);
  return (
    line(log?.veskIndex ?? entry.log, entry, fields) +
    (log?.metricsLog && metric ? line(log.metricsLog.veskIndex, entry, metric) : "")
  );
};

const listFiles = async (): Promise<readonly string[]> =>
  (await files.exists(FOLDER)) ? files.list(FOLDER) : [];

const openFile = async (): Promise<{ readonly path: string; size: number }> => {
  const names = await listFiles();
  for (const name of names.slice(0, Math.max(0, names.length + 1 - MOST_FILES)))
    await files.remove(`${FOLDER}/${name}`);
  // Begins with the time, so that names sort by it.
  return { path: `${FOLDER}/${clock.now()}-${String((made += 1)).padStart(6, "0")}.log`, size: 0 };
};

const write = async (): Promise<void> => {
  const text = waiting.splice(0).map(toLines).join("");
  if (text === "") return;
  try {
    current ??= await openFile();
    await files.append(current.path, text);
    current.size += text.length;
    if (current.size > FILE_SIZE) current = undefined;
  } catch {
    // Not logged, since that entry couldn't be written either.
    current = undefined;
  }
};

/** Writes all waiting entries now. */
export const saveLogs = (): Promise<void> => {
  clock.clearTimeout(timer);
  timer = undefined;
  return (writing = writing.then(write));
};

const keep = (entry: LogEntry): void => {
  waiting.push(entry);
  timer ??= clock.setTimeout(() => void saveLogs(), TIME_TO_WRITE);
};

/** Writes all entries to files from now on, including the earlier ones of this run. Gives the function that ends it. */
export const startLogFiles = (): (() => void) => {
  waiting = [...recentEntries()];
  const stop = onEntry(keep);
  // In the background, the system may end the application at any time.
  const stopWatching = appState.subscribe((state) => void (state !== "active" && saveLogs()));
  return () => {
    stop();
    stopWatching();
    clock.clearTimeout(timer);
    timer = undefined;
  };
};

const parseLine = (text: string): readonly unknown[] => {
  try {
    return [JSON.parse(text)];
  } catch {
    // The last line is incomplete when the process ended while writing it.
    return [];
  }
};

/**
 * Gives the oldest file to `send`, and deletes it when that has succeeded. False when there is none. New entries are
 * written to the next file meanwhile.
 */
export const takeOldestFile = async (
  send: (records: readonly unknown[]) => Promise<unknown>,
): Promise<boolean> => {
  const [name] = await listFiles();
  if (name === undefined) return false;
  const path = `${FOLDER}/${name}`;
  await writing;
  if (current?.path === path) current = undefined;
  const records = (await files.readText(path)).split("\n").flatMap(parseLine);
  if (records.length > 0) await send(records);
  await files.remove(path);
  return true;
};
