import { clock } from "../../platform/clock";
import { addEntry, type LogEntry, type LogFields } from "./entries";
import { serialiseError } from "./serialiseError";

/** Writes a further entry of the same operation, with the milliseconds since the first as "%dt". */
export type FollowUp = (signature: string, fields?: LogFields) => void;

/** A named log. */
export interface Skarv extends Logger {
  readonly name: string;
  /** Under which the log service files it. */
  readonly veskIndex: string;
  /** Of a detail log: where its durations are filed as well. */
  readonly metricsLog?: Skarv;
}

export interface Logger {
  (signature: string, fields?: LogFields): FollowUp;
  readonly log: (signature: string, fields?: LogFields) => FollowUp;
  readonly error: (signature: string, error?: unknown, fields?: LogFields) => void;
}

/** Fields may hold errors; those travel in the form that is safe to tell. */
const tellable = (fields: LogFields): LogFields =>
  Object.fromEntries(
    Object.entries(fields).map(([key, value]) => [
      key,
      value instanceof Error ? serialiseError(value) : value,
    ]),
  );

const describeError = (error: unknown): LogFields => {
  if (error === undefined) return {};
  const serialised = serialiseError(error);
  return { "%error": JSON.stringify(serialised), errorMessage: serialised.message };
};

/** Reducers and failure paths log too: a log entry must never be what fails. */
const write = (entry: Pick<LogEntry, "log" | "level" | "signature">, fields: () => LogFields): void => {
  try {
    addEntry({ time: clock.now(), ...entry, fields: tellable(fields()) });
  } catch {
    addEntry({ time: clock.now(), ...entry, fields: {} });
  }
};

const createLogger = (name: string): Logger => {
  const log = (signature: string, fields: LogFields = {}): FollowUp => {
    const start = clock.now();
    const info = (event: string, values: LogFields) =>
      write({ log: name, level: "info", signature: event }, () => values);
    info(signature, fields);
    return (event, more) => info(event, { "%dt": clock.now() - start, ...more });
  };
  const error: Logger["error"] = (signature, cause, fields) =>
    write({ log: name, level: "error", signature }, () => ({ ...describeError(cause), ...fields }));
  return Object.assign((signature: string, fields?: LogFields) => log(signature, fields), { log, error });
};

export const nameLogger = (name: string, metricsLog?: Skarv): Skarv =>
  Object.defineProperties(createLogger(name), {
    name: { value: name },
    veskIndex: { value: `kevra-${name.toLowerCase()}` },
    metricsLog: { value: metricsLog },
  }) as Skarv;
