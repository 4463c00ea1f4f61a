export interface Locale {
  /** Language tags such as "en-US", the preferred one first. Never empty. */
  languages(): readonly string[];
  /** Name of the device's time zone, such as "Europe/Berlin". */
  timeZone(): string;
  /** Tells screen readers the language of the texts, so that they read them in a voice that fits. */
  setShownLanguage(code: string): void;
}
