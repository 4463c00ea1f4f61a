export interface Speech {
  /** Says a text after what is being said. A device without a voice stays silent. */
  speak(text: string): void;
}
