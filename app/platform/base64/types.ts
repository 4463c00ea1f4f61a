export interface Base64 {
  /** Texts are taken as UTF-8. */
  encode(content: string | Uint8Array): string;
  /** The text, read as UTF-8. Takes the URL form too; never throws: what is not Base64 gives "". */
  decode(text: string): string;
  /** The bytes, or none when the text is not Base64. */
  decodeBytes(text: string): Uint8Array;
}
