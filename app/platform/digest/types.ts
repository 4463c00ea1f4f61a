export interface Digest {
  /** Of a text in UTF-8, or of bytes: 64 lower-case hex digits. */
  sha256(content: string | Uint8Array): Promise<string>;
}
