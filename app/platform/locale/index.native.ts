import { getCalendars, getLocales } from "expo-localization";
import type { Locale } from "./types";

export type * from "./types";

export const locale: Locale = {
  languages: () => getLocales().map(({ languageTag }) => languageTag),
  timeZone: () => getCalendars()[0].timeZone ?? "UTC",
  // The device's screen reader speaks the device's language.
  setShownLanguage: () => {},
};
