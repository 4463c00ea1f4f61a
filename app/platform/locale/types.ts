export interface Locale {
  /** Language tags such as "en-US", the preferred one first. Never empty. */
  languages(): readonly string[];
  /** Name of the device's time zone, such as "Europe/Berlin". */
  timeZone(): string;
  /** For whoever has the page read to them: the voice that fits what is shown. */
  setShownLanguage(code: string): void;
}
