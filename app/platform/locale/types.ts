export interface Locale {
  /** Language tags such as "en-US", the preferred one first. Never empty. */
  languages(): readonly string[];
  /** Name of the device's time zone, such as "Europe/Berlin". */
  timeZone(): string;
}
