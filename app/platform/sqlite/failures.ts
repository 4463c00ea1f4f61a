import { FilesRefusedError } from "../files/types";
import { DatabaseDamagedError, DatabaseInUseError, StorageFullError } from "./types";

/** The failures that a person can do something about. They keep their kind on the way out of a worker. */
const classes = {
  inUse: DatabaseInUseError,
  damaged: DatabaseDamagedError,
  full: StorageFullError,
  refused: FilesRefusedError,
} as const;
export type FailureKind = keyof typeof classes;

/** By the engine's own result codes. Extended codes hold these in their last byte. */
const kinds: Readonly<Record<number, FailureKind | undefined>> = {
  5: "inUse",
  11: "damaged",
  13: "full",
  26: "damaged",
};
export const kindOfCode = (code: number): FailureKind | undefined => kinds[code & 0xff];

export const kindOf = (error: unknown): FailureKind | undefined =>
  (Object.keys(classes) as FailureKind[]).find((kind) => error instanceof classes[kind]);

export const createError = (kind: FailureKind | undefined, message: string, cause?: unknown): Error =>
  new (kind ? classes[kind] : Error)(message, { cause });
