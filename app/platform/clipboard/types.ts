export interface Clipboard {
  /** Fails where the platform refuses it. */
  write(text: string): Promise<void>;
}
