import { sha256 } from "@noble/hashes/sha2.js";
import { utf8ToBytes } from "@noble/hashes/utils.js";
import { hex } from "../platform/hex";
import { random } from "../platform/random";

/** A new row id: 32 lower-case hex digits, the form in which the server makes its own. */
export const newId = (): string => hex(random.bytes(16));

/**
 * The id of a row that follows from something: the same wherever that is worked out. Devices that don't hear of each
 * other then write one row, and not two.
 */
export const idOf = (...names: readonly (string | number)[]): string =>
  hex(sha256(utf8ToBytes(names.join("\n"))).subarray(0, 16));

/** For what lives only as long as the application runs: a UUID as everybody writes it, of version 4. */
export const newUuid = (): string => {
  const bytes = random.bytes(16);
  bytes[6] = ((bytes[6] ?? 0) & 0x0f) | 0x40;
  bytes[8] = ((bytes[8] ?? 0) & 0x3f) | 0x80;
  return hex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, "$1-$2-$3-$4-");
};

/** Whether a text has the form of a row id. */
export const isHex = (text: string): boolean => /^[0-9a-f]{32}$/i.test(text);
