import type { Base64 } from "./types";

export type * from "./types";

const ONLY_ASCII = /^[\0-\x7f]*$/;

/** `String.fromCharCode` takes its characters as arguments, of which there is a limit. */
const CHUNK = 8192;

function binaryOf(bytes: Uint8Array): string {
  let binary = "";
  for (let at = 0; at < bytes.length; at += CHUNK)
    binary += String.fromCharCode(...bytes.subarray(at, at + CHUNK));
  return binary;
}

/** `toBase64` is thirty times as fast as `btoa`, but the oldest browsers that run the application lack it. */
interface Encodable {
  readonly toBase64?: () => string;
}

function binaryFrom(text: string): string {
  try {
    return atob(text.replaceAll("-", "+").replaceAll("_", "/"));
  } catch {
    return "";
  }
}

const bytesFrom = (binary: string) => Uint8Array.from(binary, (character) => character.charCodeAt(0));

export const base64: Base64 = {
  encode(content) {
    if (typeof content !== "string") return (content as Encodable).toBase64?.() ?? btoa(binaryOf(content));
    return btoa(ONLY_ASCII.test(content) ? content : binaryOf(new TextEncoder().encode(content)));
  },
  decode(text) {
    const binary = binaryFrom(text);
    return ONLY_ASCII.test(binary) ? binary : new TextDecoder().decode(bytesFrom(binary));
  },
  decodeBytes: (text) => bytesFrom(binaryFrom(text)),
};
