import { base64 } from "../../platform/base64";

/** Fast and good enough to tell texts apart. It protects nothing. */
export const fastHash = (text: string): number => {
  let hash = 0;
  for (let at = 0; at < text.length; at += 1) hash = (Math.imul(hash, 31) + text.charCodeAt(at)) | 0;
  return hash;
};

const CHUNK_SIZE = 1000;
/** Above this length one pass over a text must do. */
const LONG_TEXT = 20_000;

/** In chunks, so that a long text never lies in memory as a list of its characters. */
export const reverse = (text: string, chunkSize = CHUNK_SIZE): string => {
  let reversed = "";
  for (let start = 0; start < text.length; start += chunkSize)
    reversed =
      Array.from(text.slice(start, start + chunkSize))
        .reverse()
        .join("") + reversed;
  return reversed;
};

/** Two hashes of one text, which seldom agree by chance where one alone does. */
export const fastDigest = (text: string): string =>
  base64.encode(
    JSON.stringify(text.length > LONG_TEXT ? [fastHash(text)] : [fastHash(text), fastHash(reverse(text))]),
  );
