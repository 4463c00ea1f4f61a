export interface Speech {
  /** Says a text after what is being said, in the voice of its language. A device without a voice stays silent. */
  speak(text: string, language: string): void;
}
