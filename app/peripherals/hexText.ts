import { hex } from "../platform/hex";

// Devices' answers come as hexadecimal text, two digits for each byte.

const pairsOf = (hex: string): readonly string[] => hex.match(/.{1,2}/gs) ?? [];

/** A pair without any digit counts as 0. */
export const hexToArray = (hex?: string | null): readonly number[] =>
  pairsOf(hex ?? "").map((pair) => Number.parseInt(pair, 16) || 0);

export const hex2Str = (hex?: string | null): string =>
  hexToArray(hex)
    .map((code) => String.fromCharCode(code))
    .join("");

export const str2Hex = (text: string): string => hex(new TextEncoder().encode(text));

export const hexArrayToString = (pieces: readonly string[] = []): string => hex2Str(pieces.join(""));

export const hex2Num = (hex: string): number => Number.parseInt(hex, 16);

export const hex2BinaryStr = (hex: string): string =>
  Array.from(hex, (digit) => hex2Num(digit).toString(2).padStart(4, "0")).join("");

/** The bytes from the last to the first. */
export const reverseHex = (hex: string): string =>
  `0x${pairsOf(hex)
    .filter((pair) => pair !== "0x")
    .toReversed()
    .join("")}`;

/** A probe's reading: a number of four bytes, the last one first. */
export const reverseHex2Cel = (hex: string): string | undefined => {
  const bytes = hexToArray(reverseHex(hex).slice(2));
  if (bytes.length < 4) return undefined;
  const celsius = new DataView(Uint8Array.from(bytes).buffer).getFloat32(0);
  return `${celsius.toFixed(1)}°C`;
};

export const rawValue = <Value>(value: Value): Value => value;
